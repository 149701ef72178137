#include "configuration/authored_document.h"
#include "foundation/random.h"
#include "model/player/player.h"
#include "platform/emulated.h"
#include "shop/shop.h"
#include "tests/startup/startup_fixture.h"

#include <csignal>
#include <set>
#include <sys/wait.h>
#include <unistd.h>

namespace kestrova::shop {
namespace {

using std::filesystem::path;

/// What the player owns of what is sold here.
struct Belongings {
    int Gold = 0, Chests = 0;
};

/// One run of the game and its server, which write down in the folder what the store has charged.
class Life : public startup::StartupTest {
public:
    explicit Life(const path& folder) : StartupTest(local_server::StartPreset::Late, folder) {
        ThisPlatform.Store = platform::MakeEmulatedStore(*ThisPlatform.Files);
        charged_ = ThisPlatform.Store->Charged.Connect([this](const platform::StoreTransaction& transaction) {
            std::ofstream(Data / "charged", std::ios::app)
                << transaction.Id << ' ' << transaction.ProductId << std::endl;
        });
        Open();
        if (!Reaches(SceneName::MilitaryBase)) _exit(1);
    }
    void TestBody() override {}

    void Buy(Random& random) {
        std::vector<std::shared_ptr<ShopProduct>> goods;
        for (const ShopProductType type : {ShopProductType::Resource, ShopProductType::Chest})
            for (const auto& each : GameContext::Get<Shop>().GetShopProducts(type))
                if (IsCounted(each->Id)) goods.push_back(each);
        if (goods.empty()) return Step(0.1);  // the store is not ready
        bool isOver = false;
        goods[std::size_t(random.Range(0, int(goods.size())))]->Acquire([&](bool) { isOver = true; });
        Runs([&] { return isOver; });
    }
    void ReceiveLeftovers() {
        Runs([&] {
            const auto waiting = ThisPlatform.Files->Read("EmulatedStore.json");
            return !waiting || waiting == "[]";
        });
    }
    static Belongings Count() {
        const auto& player = GameContext::Get<model::Player>();
        return {player.Resources.Money().Real, player.Inventory.GetItemsCount()};
    }
    /// Gold as it is, packs as the chest that comes.
    static bool IsCounted(const std::string& id) {
        return id.ends_with("coins") || id.ends_with("officerpack") || id.ends_with("xmaspack");
    }

private:
    Connection charged_;
};

/// In a process of its own: nothing of it may outlive a kill but its files.
template <class Deeds>
void Live(Deeds deeds) {
    const pid_t child = fork();
    if (child == 0) {
        deeds();
        _exit(0);
    }
    waitpid(child, nullptr, 0);
}

Belongings CountAfterLogin(const path& folder) {
    Live([&] {
        const Life life(folder);
        const Belongings all = Life::Count();
        std::ofstream(folder / "count") << all.Gold << ' ' << all.Chests;
    });
    Belongings all;
    std::ifstream(folder / "count") >> all.Gold >> all.Chests;
    return all;
}

/// bench/purchases tries it longer.
TEST(PurchasesEndToEnd, WhatWasPaidForArrivesOnceHoweverOftenEverythingIsKilled) {
    const char* const wanted = std::getenv("KILLS");
    const int kills = wanted ? std::atoi(wanted) : 6;
    const TempFolder folder;
    Belongings expected = CountAfterLogin(folder.Path);
    ASSERT_GT(expected.Gold, 0);
    Random random;
    for (int i = 0; i < kills; ++i) {
        constexpr int longest = 60'000;  // microseconds: some three purchases
        const int moment = random.Range(0, longest);
        const auto killLater = [moment] {
            std::thread([moment] {
                std::this_thread::sleep_for(std::chrono::microseconds(moment));
                kill(getpid(), SIGKILL);
            }).detach();
        };
        Live([&] {
            if (i % 4 == 0) killLater();  // in the middle of its start
            Life life(folder.Path);
            if (i % 4 != 0) killLater();
            while (true) life.Buy(random);
        });
    }
    Live([&] { Life(folder.Path).ReceiveLeftovers(); });

    const auto document = configuration::ReadAuthoredDocument();
    std::set<std::string> charged;
    std::ifstream book(folder.Path / "charged");
    for (std::string transaction, product; book >> transaction >> product;) {
        if (!charged.insert(transaction).second) continue;  // told again after a kill
        const auto& all = document->Purchases;
        const auto sold = std::ranges::find(all, product, &configuration::InAppPurchase::ProductId);
        expected.Gold += sold->GoldContent;
        expected.Chests += sold->GoldContent == 0;
    }
    EXPECT_GT(int(charged.size()), kills / 4);
    const Belongings found = CountAfterLogin(folder.Path);
    EXPECT_EQ(found.Gold, expected.Gold);
    EXPECT_EQ(found.Chests, expected.Chests);
}

}  // namespace
}  // namespace kestrova::shop
