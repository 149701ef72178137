#include "foundation/random.h"
#include "model/player/player.h"
#include "platform/emulated.h"
#include "shop/shop.h"
#include "tests/startup/startup_fixture.h"

#include <array>
#include <csignal>
#include <map>
#include <set>
#include <sys/wait.h>
#include <unistd.h>

namespace kestrova::shop {
namespace {

using std::filesystem::path;

/// What the player owns of what is sold here: gold, cash, stars, chests, soldiers.
using Belongings = std::array<int, 5>;

Belongings Count() {
    const auto& player = GameContext::Get<model::Player>();
    const Money money = player.Resources.Money();
    return {money.Real, money.Virtual, player.Resources.SkillPoints(), player.Inventory.GetItemsCount(),
            int(player.Army.Soldiers().size())};
}

/// One run of the game and its server, which write down in the folder what the store has charged.
class Life : public startup::StartupTest {
public:
    explicit Life(const path& folder, int day = 0)
        : startup::StartupTest(local_server::StartPreset::Late, folder) {
        Server.Advance(TimeSpan::Days(day));  // offers come and go
        ThisPlatform.Store = platform::MakeEmulatedStore(*ThisPlatform.Files);
        charged_ = ThisPlatform.Store->Charged.Connect([this](const platform::StoreTransaction& transaction) {
            std::ofstream(Data / "charged", std::ios::app)
                << transaction.Id << ' ' << transaction.ProductId << std::endl;
        });
        Open();
        if (!Reaches(SceneName::MilitaryBase) ||
            !Runs([] { return TheShop().Purchases.ArePurchasesSupported(); }))
            _exit(1);
    }
    void TestBody() override {}

    static Shop& TheShop() { return GameContext::Get<Shop>(); }

    /// Each kind of goods as often as the others.
    void Buy(Random& random) {
        const auto type =
            ShopProductType(random.Range(int(ShopProductType::Resource), int(ShopProductType::Soldier) + 1));
        ShopProducts goods =
            type == ShopProductType::Offer ? TheShop().GetOffers(OfferType::Special) : ShopProducts();
        for (const SoldierClass each : EnumValues<SoldierClass>())
            if (const auto rookie = TheShop().GetRookieAcquiringProduct(each); rookie && type == rookie->Type)
                goods.push_back(rookie);
        for (const auto& each : TheShop().GetShopProducts(type))
            if (each->Price().Type == PriceType::RealCurrency && type != ShopProductType::Soldier)
                goods.push_back(each);
        std::erase_if(goods, [](const auto& each) { return IsMultiplier(each->Id); });
        if (goods.empty()) return;
        bool isOver = false;
        goods[std::size_t(random.Range(0, int(goods.size())))]->Acquire([&](bool) { isOver = true; });
        Runs([&] { return isOver; });
    }
    /// Buys one of each, and writes down what it has brought.
    void LearnWorth() {
        PurchaseManager& purchases = TheShop().Purchases;
        std::ofstream book(Data / "worth");
        for (const PurchaseRepresentationData& each : purchases.Products()) {
            if (IsMultiplier(each.Id)) continue;
            const Belongings before = Count();
            bool isOver = false;
            const Connection over = purchases.PurchaseFinished.Connect(
                [&](const std::string&, bool isBought) { isOver = isBought; });
            if (!purchases.Buy(each.Id, {}) || !Runs([&] { return isOver; })) _exit(1);
            const Belongings after = Count();
            book << each.Id;
            for (std::size_t i = 0; i < after.size(); ++i) book << ' ' << after[i] - before[i];
            book << std::endl;
        }
    }
    void ReceiveLeftovers() {
        Runs([&] {
            const auto waiting = ThisPlatform.Files->Read("EmulatedStore.json");
            return !waiting || waiting == "[]";
        });
    }

private:
    /// It is not counted: whoever has it gets more of everything from then on.
    static bool IsMultiplier(const std::string& id) { return id.find("goldcoin") != std::string::npos; }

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

Belongings Read(std::istream& book) {
    Belongings all{};
    for (int& each : all) book >> each;
    return all;
}

Belongings CountAfterLogin(const path& folder, int day) {
    Live([&] {
        const Life life(folder, day);
        std::ofstream book(folder / "count");
        for (const int each : Count()) book << each << ' ';
    });
    std::ifstream book(folder / "count");
    return Read(book);
}

/// bench/purchases tries it longer.
TEST(PurchasesEndToEnd, WhatWasPaidForArrivesOnceHoweverOftenEverythingIsKilled) {
    const char* const wanted = std::getenv("KILLS");
    const int kills = wanted ? std::atoi(wanted) : 6;
    const TempFolder folder;
    Live([&] { Life(folder.Path).LearnWorth(); });
    std::map<std::string, Belongings> worth;
    std::ifstream worthBook(folder.Path / "worth");
    for (std::string product; worthBook >> product;) worth[product] = Read(worthBook);
    ASSERT_GT(worth.size(), 30u);
    std::filesystem::remove(folder.Path / "charged");

    Belongings expected = CountAfterLogin(folder.Path, 0);
    ASSERT_GT(expected[0], 0);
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
            Life life(folder.Path, i);
            if (i % 4 != 0) killLater();
            while (true) life.Buy(random);
        });
    }
    Live([&] { Life(folder.Path, kills).ReceiveLeftovers(); });

    std::set<std::string> charged;
    std::ifstream book(folder.Path / "charged");
    for (std::string transaction, product; book >> transaction >> product;) {
        if (!charged.insert(transaction).second) continue;  // told again after a kill
        for (std::size_t i = 0; i < expected.size(); ++i) expected[i] += worth.at(product)[i];
    }
    EXPECT_GT(int(charged.size()), kills / 4);
    EXPECT_EQ(CountAfterLogin(folder.Path, kills), expected);
}

}  // namespace
}  // namespace kestrova::shop
