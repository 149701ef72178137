#include "configuration/game_config_provider.h"
#include "foundation/random.h"
#include "model/player/player.h"
#include "platform/emulated.h"
#include "shop/shop.h"
#include "tests/startup/startup_fixture.h"

#include <array>
#include <csignal>
#include <ctime>
#include <map>
#include <set>
#include <sys/wait.h>
#include <unistd.h>

namespace kestrova::shop {
namespace {

using std::filesystem::path;

using configuration::InAppPurchaseContentType;

/// What the player owns: gold, cash, stars, chests, soldiers and the gold multiplier in percent.
using Belongings = std::array<int, 6>;

Belongings Count() {
    const auto& player = model::ThePlayer();
    const Money money = player.Resources.Money();
    return {money.Real,
            money.Virtual,
            player.Resources.SkillPoints(),
            player.Inventory.GetItemsCount(),
            int(player.Army.Soldiers().size()),
            int(std::lround(100 * player.RevenueMultiplier.GoldMultiplierValue()))};
}

/// What each product adds to the player's belongings, by the gold multiplier that he has in percent.
using Worth = std::map<std::pair<int, std::string>, Belongings>;

/// One run of the game and its server. Writes each payment that the store has charged into the folder.
class Life : public startup::StartupTest {
public:
    explicit Life(const path& folder, int day = 0)
        : startup::StartupTest(local_server::StartPreset::Late, folder) {
        Server.AdvanceClock(TimeSpan::Days(day));  // other offers are available on another day
        ThisPlatform.Store = platform::MakeEmulatedStore(*ThisPlatform.Files);
        charged_ = ThisPlatform.Store->Charged.Connect([this](const platform::StoreTransaction& transaction) {
            std::ofstream(Data / "charged", std::ios::app)
                << transaction.Id << ' ' << transaction.ProductId << std::endl;
        });
        Open();
        if (!Reaches(SceneName::MilitaryBase) ||
            !RunsUntil([] { return TheShop().Purchases.ArePurchasesSupported(); }))
            _exit(1);
    }
    void TestBody() override {}

    /// Buys a random product; each kind of product is equally likely, also those that the shop shows only once.
    void Buy(Random& random) {
        const auto kinds = EnumValues<InAppPurchaseContentType>();
        const auto kind = kinds[std::size_t(random.Range(0, int(kinds.size())))];
        ShopProducts goods;
        if (kind == InAppPurchaseContentType::Offer)
            for (const OfferType type : EnumValues<OfferType>())
                std::ranges::copy(TheShop().GetOfferShopProducts(type), std::back_inserter(goods));
        else
            for (const configuration::InAppPurchase& each : GameConfigProvider().GetPurchases())
                if (each.ContentType == kind)
                    goods.push_back(std::make_shared<InAppPurchaseProduct>(TheShop().Purchases, each, ""));
        if (goods.empty()) return;
        if (random.CheckChance(0.3))  // the server delivers, but its answer is lost
            Server.AddFault({.Match = "POST /api/shop/purchase", .Kind = local_server::FaultKind::Drop});
        bool isOver = false;
        goods[std::size_t(random.Range(0, int(goods.size())))]->Acquire([&](bool) { isOver = true; });
        RunsUntil([&] {
            if (Popups().Notification->IsActive()) Tap(*Popups().Notification->AcceptButton);
            return isOver;
        });
    }
    /// Buys each product without a gold multiplier and with each of them. Writes down what it has added, and the processor
    /// time of a purchase in nanoseconds.
    void LearnWorth() {
        const std::clock_t begun = std::clock();
        int count = 0;
        const auto buy = [&](const configuration::InAppPurchase& product) {
            ++count;
            bool isOver = false;
            const Connection over = TheShop().Purchases.PurchaseFinished.Connect(
                [&](const std::string&, bool isBought) { isOver = isBought; });
            if (!TheShop().Purchases.Buy(product.ProductId, {}) || !RunsUntil([&] { return isOver; }))
                _exit(1);
        };
        const auto isMultiplier = [](const configuration::InAppPurchase& product) {
            return product.ContentType == InAppPurchaseContentType::GoldMultiplier;
        };
        std::ofstream book(Data / "worth");
        const auto learn = [&] {
            for (const configuration::InAppPurchase& each : GameConfigProvider().GetPurchases()) {
                const Belongings before = Count();
                Belongings after = before;
                if (isMultiplier(each)) {  // not bought yet: it would change what the next products add
                    after.back() =
                        std::max(before.back(), int(std::lround(100 * each.GoldMultiplierContent)));
                } else {
                    buy(each);
                    after = Count();
                }
                book << before.back() << ' ' << each.ProductId;
                for (std::size_t i = 0; i < after.size(); ++i) book << ' ' << after[i] - before[i];
                book << std::endl;
            }
        };
        learn();
        for (const configuration::InAppPurchase& each : GameConfigProvider().GetPurchases(isMultiplier)) {
            buy(each);
            learn();
        }
        std::ofstream(Data / "pace") << (std::clock() - begun) * (1'000'000'000 / CLOCKS_PER_SEC) / count;
    }
    void ReceiveLeftovers() {
        RunsUntil([&] {
            const auto waiting = ThisPlatform.Files->Read("EmulatedStore.json");
            return !waiting || waiting == "[]";
        });
    }

private:
    Connection charged_;
};

/// Runs `deeds` in a new process, so that only files survive when it is killed.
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

/// KILLS=200 ./test PurchasesEndToEnd kills them more often.
TEST(PurchasesEndToEnd, EachPaymentIsDeliveredOnceEvenIfGameAndServerAreKilled) {
    const char* const wanted = std::getenv("KILLS");
    const int kills = wanted ? std::atoi(wanted) : 6;
    const TempFolder folder, lessons;
    Live([&] { Life(lessons.Path).LearnWorth(); });
    Worth worth;
    std::ifstream worthBook(lessons.Path / "worth");
    int multiplier = 0;
    for (std::string product; worthBook >> multiplier >> product;)
        worth[{multiplier, product}] = Read(worthBook);
    ASSERT_GT(worth.size(), 100u);
    std::int64_t pace = 0;
    std::ifstream(lessons.Path / "pace") >> pace;
    ASSERT_GT(pace, 0);

    Belongings expected = CountAfterLogin(folder.Path, 0);
    ASSERT_GT(expected[0], 0);
    Random random;
    for (int i = 0; i < kills; ++i) {
        constexpr std::int64_t most = 7, second = 1'000'000'000;
        const std::int64_t time =
            pace * most * random.Range(0, 100) / 100;  // enough for up to seven purchases
        const timespec moment{time / second, time % second};
        const auto killLater = [moment] {
            std::thread([moment] {
                // Counts processor time: by the clock, a busy machine would kill each run before its first purchase.
                clock_nanosleep(CLOCK_PROCESS_CPUTIME_ID, 0, &moment, nullptr);
                kill(getpid(), SIGKILL);
            }).detach();
        };
        Live([&] {
            if (i % 4 == 0) killLater();  // kills the game while it starts
            Life life(folder.Path, i);
            if (i % 4 != 0) killLater();
            while (true) life.Buy(random);
        });
    }
    Live([&] { Life(folder.Path, kills).ReceiveLeftovers(); });

    std::set<std::string> charged;
    std::ifstream book(folder.Path / "charged");
    for (std::string transaction, product; book >> transaction >> product;)
        if (charged.insert(transaction).second)  // after a kill the store reports a payment again
            std::ranges::transform(expected, worth.at({expected.back(), product}), expected.begin(),
                                   std::plus<>());
    EXPECT_GT(int(charged.size()), kills / 4);
    if (wanted) std::printf("%d kills, %d purchases\n", kills, int(charged.size()));
    EXPECT_EQ(CountAfterLogin(folder.Path, kills), expected);
}

}  // namespace
}  // namespace kestrova::shop
