#include "platform/emulated.h"
#include "tests/engine/core_fixture.h"
#include "tests/temp_folder.h"

namespace kestrova::platform {
namespace {

class EmulatedTest : public CoreTest {
protected:
    void Wait(double seconds) {
        for (double time = 0; time < seconds; time += 0.1) Game.RunFrame(0.1);
    }
    TempFolder Folder;
    Files Data{Folder.Path};
};

TEST_F(EmulatedTest, APurchaseIsReportedAgainUntilItIsConfirmed) {
    constexpr double listSeconds = 2.5;
    const std::vector<StoreOrder> orders{{.ProductId = "gold.small", .Price = Decimal(1), .Title = "Gold"}};
    {
        const auto store = MakeEmulatedStore(Data);
        store->Initialize(orders);
        Wait(listSeconds);
        ASSERT_EQ(store->Products().size(), 1u);
        store->Buy("gold.small");
        Wait(1);
    }
    const auto store = MakeEmulatedStore(Data);
    std::vector<StoreTransaction> charged;
    const Connection link =
        store->Charged.Connect([&](const StoreTransaction& each) { charged.push_back(each); });
    store->Initialize(orders);
    Wait(listSeconds);
    ASSERT_EQ(charged.size(), 1u);
    EXPECT_EQ(charged[0].ProductId, "gold.small");
    store->Confirm(charged[0]);
    store->Restore();
    Wait(1);
    EXPECT_EQ(charged.size(), 1u);
}

TEST_F(EmulatedTest, AVideoIsLoadedShownAndRewarded) {
    const auto adverts = MakeEmulatedAdverts();
    std::string journal;
    Connection link = adverts->Watched.Connect([&] { journal += "watched "; });
    link += adverts->Closed.Connect([&] { journal += "closed "; });
    link += adverts->NotShown.Connect([&] { journal += "refused "; });
    adverts->Show("unit", "GoldInShop", "7");
    adverts->Load("unit");
    Wait(1);
    EXPECT_TRUE(adverts->IsReady("unit"));
    adverts->Show("unit", "GoldInShop", "7");
    Wait(4);
    EXPECT_EQ(journal, "refused watched closed ");
    EXPECT_FALSE(adverts->IsReady("unit"));
}

}  // namespace
}  // namespace kestrova::platform
