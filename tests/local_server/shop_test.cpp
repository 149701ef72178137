#include "foundation/battle/battle_info.h"
#include "foundation/game/chest_qualities.h"
#include "foundation/game/reward_utils.h"
#include "foundation/game/soldier_classes.h"
#include "foundation/text_utils.h"
#include "tests/local_server/stored_player.h"
#include "tests/local_server/direct_client.h"
#include "tests/temp_folder.h"

#include <gmock/gmock.h>

namespace kestrova::local_server {
namespace {

using namespace networking;
using testing::IsEmpty;
using testing::SizeIs;

TEST(LocalServerShop, ResourcesCostWhatTheRulesSay) {
    DirectClient visitor(StartPreset::Army);
    const int income = 24 * 100;
    const auto answer = visitor.Get<PlayerResourcesDTO>("PUT", "/api/shop/buy/resource/2/60");
    EXPECT_EQ(answer.SkillPoints, 290);
    EXPECT_EQ(answer.Balance.Real,
              550 - DirectClient::Rules().GetResourcePrice(ResourceType::SkillPoints, 60, income).Real)
        << "stars cost gold";
    EXPECT_EQ(visitor.Get<BuyResourceProductResponseDTO>("PUT", "/api/shop/buy/resource/product/starspacket")
                  .ProductId,
              "StarsPacket");
    EXPECT_EQ(visitor.ErrorCodeOf("PUT", "/api/shop/buy/resource/0/60"), 80) << "gold is not for gold";
    EXPECT_EQ(visitor.ErrorCodeOf("PUT", "/api/shop/buy/resource/product/TonsOfStars"), 70);
}

TEST(LocalServerShop, SmallAmountsAreNotFree) {
    DirectClient visitor(StartPreset::Army);
    for (const char* const little : {"/api/shop/buy/resource/2/2", "/api/shop/buy/resource/3/1"}) {
        const int gold = visitor.Player()->Money->Real;
        EXPECT_EQ(visitor.Get<PlayerResourcesDTO>("PUT", little).Balance.Real, gold - 1) << little;
    }
    EXPECT_EQ(visitor.Ask("PUT", "/api/shop/buy/resource/2/4294967297").Status, 500) << "that is not 1";
}

TEST(LocalServerShop, ASubscriptionIsProlongedAndEnds) {
    DirectClient visitor(StartPreset::Army);
    const std::string buy = "/api/shop/buy/vipsubscription/VipSubscription1";
    visitor.Get<BuyVipSubscriptionResponseDTO>("PUT", buy);
    const auto longer = visitor.Get<BuyVipSubscriptionResponseDTO>("PUT", buy);
    EXPECT_EQ(longer.Balance.Real, 550 - 40 - 36) << "the second one is cheaper";
    EXPECT_EQ(longer.VipSubscription->Timer->RemainingTime(visitor.Now), TimeSpan::Days(2));
    EXPECT_EQ(visitor.ErrorCodeOf("PUT", "/api/shop/buy/vipsubscription/VipSubscription4"), 127);
    visitor.Now = visitor.Now + TimeSpan::Days(2);
    EXPECT_FALSE(visitor.Player()->VipSubscription);
}

TEST(LocalServerShop, ARenewalJustAfterTheEndStillHasTheReducedPrice) {
    DirectClient visitor(StartPreset::Army);
    const auto goldAfterIt = [&] {
        const std::string buy = "/api/shop/buy/vipsubscription/VipSubscription1";
        return visitor.Get<BuyVipSubscriptionResponseDTO>("PUT", buy).Balance.Real;
    };
    const auto outlast = [&] {
        visitor.Now = visitor.Now + TimeSpan::Hours(23);
        visitor.Token = visitor.LogIn().Player->AuthToken;
        visitor.Now = visitor.Now + TimeSpan::Hours(1) + TimeSpan::Seconds(5);
    };
    const int gold = goldAfterIt();
    outlast();
    EXPECT_EQ(goldAfterIt(), gold - 36);
    outlast();
    visitor.Ask("PUT", "/api/players/vipsubscription/synchronize");
    EXPECT_EQ(goldAfterIt(), gold - 36 - 40) << "the game has heard of the end, and shows the full price";
}

TEST(LocalServerShop, AFreeChestIsAvailableAgainAfterAWhile) {
    DirectClient visitor;
    const std::string supply = "/api/chests/supply/DailyStarChest";
    EXPECT_EQ(visitor.Get<SupplyChestsResponseDTO>("POST", supply).SkillPoints, 32) << "free";
    const int price = DirectClient::Rules().GetPaidChestPrice("DailyStarChest").SkillPoints;
    EXPECT_EQ(visitor.Get<SupplyChestsResponseDTO>("POST", supply).SkillPoints, 32 - price)
        << "the next isn't";
    EXPECT_EQ(visitor.ErrorCodeOf("POST", supply), 70);
    visitor.Now = visitor.Now.Date() + TimeSpan::Days(1);
    visitor.Token = visitor.Player()->AuthToken;
    for (int taken = 0; taken < 3; ++taken, visitor.Now = visitor.Now + TimeSpan::Hours(4))
        EXPECT_EQ(visitor.Ask("POST", supply).Status, 200) << "free again, after " << taken;
    EXPECT_EQ(visitor.ErrorCodeOf("POST", supply), 70) << "three a day";
    EXPECT_EQ(visitor.ErrorCodeOf("POST", "/api/chests/supply/Nobody"), 131);
    const auto opened = visitor.Get<CollectRewardOperationDTO>("POST", "/api/chests/open/0");
    EXPECT_THAT(opened.Rewards, SizeIs(testing::Ge(1)));
    EXPECT_EQ(visitor.ErrorCodeOf("POST", "/api/chests/open/3"), 128);
}

TEST(LocalServerShop, AReceiptIsDeliveredOnce) {
    DirectClient visitor;
    const std::string buy = "/api/shop/purchase";
    EXPECT_EQ(visitor.Get<IAPPurchaseDTO>("POST", buy, Receipt("somecoins", 1)).Balance.Real, 160);
    EXPECT_EQ(visitor.ErrorCodeOf("POST", buy, Receipt("somecoins", 1)), 171);
    EXPECT_EQ(visitor.ErrorCodeOf("POST", buy, Receipt("nothing", 1)), 171)
        << "delivered before it was dropped";
    EXPECT_EQ(visitor.ErrorCodeOf("POST", buy, Receipt("nothing", 2)), 170);
    EXPECT_EQ(visitor.ErrorCodeOf("POST", buy, Receipt("somecoins", 3, "Elsewhere")), 170);
    EXPECT_EQ(visitor.ErrorCodeOf("POST", buy, "{}"), 170);
    const auto legend = visitor.Get<IAPPurchaseDTO>(
        "POST", buy, Receipt("soldier.ravolt", 2));  // a refused receipt stays valid
    EXPECT_EQ(legend.Army->Soldiers.back()->Class, SoldierClass::Ravolt);
    EXPECT_EQ(legend.IAPCount, 2);
    const auto pack = visitor.Get<IAPPurchaseDTO>("POST", buy, Receipt("supplypack.austria", 5));
    EXPECT_EQ(pack.InboxNotifications, 1);
    visitor.Now = visitor.Now + TimeSpan::Days(3);
    EXPECT_EQ(visitor.LogIn().InboxNotifications, 4) << "a part each day";
    visitor.Token = visitor.Player()->AuthToken;
    visitor.Get<IAPPurchaseDTO>("POST", buy, Receipt("supplypack.austria", 6));
    visitor.Now = visitor.Now + TimeSpan::Days(30);
    EXPECT_EQ(visitor.LogIn().InboxNotifications, 28) << "all parts of both";
}

TEST(LocalServerShop, AResetKeepsPaidChestsAndSupplyPacks) {
    DirectClient visitor;
    visitor.Ask("POST", "/api/shop/purchase", Receipt("supplypack.austria", 1));
    for (const int transaction : {2, 3})
        visitor.Ask("POST", "/api/shop/purchase", Receipt("officerpack", transaction));
    visitor.Ask("POST", "/api/chests/supply/DailyStarChest");
    EXPECT_EQ(visitor.Ask("POST", "/api/players/reset").Status, 200);
    EXPECT_EQ(visitor.LogIn().InboxNotifications, 1);
    const auto player = visitor.Player();
    std::vector<std::pair<ChestQuality, int>> chests;
    for (const auto& each : player->Inventory->SlotItems) {
        const auto slot = each.As<ChestSlotItemDTO>();
        chests.emplace_back(slot->ChestQuality, slot->ItemsCount);
    }
    EXPECT_THAT(chests, testing::ElementsAre(std::pair(ChestQuality::SupplyPackAustria, 1),
                                             std::pair(ChestQuality::OfficerPack, 2)))
        << "unopened ones, too";
    visitor.Now = visitor.Now + TimeSpan::Days(30);
    EXPECT_EQ(visitor.LogIn().InboxNotifications, 14) << "all parts, each once";
}

TEST(LocalServerShop, AResetKeepsTheArsenalsExtraSlots) {
    DirectClient visitor;
    EditProfile(visitor.Host, [](ServerProfile& profile) { profile.Player->Money->Real = 1'000; });
    visitor.Get<Ref<PlayerDTO>>("POST", "/api/army/arsenal/slots/unlockextra");
    EXPECT_EQ(visitor.Ask("POST", "/api/players/reset").Status, 200);
    EXPECT_TRUE(visitor.Player()->Army->IsArsenalExtraSlotsUnlocked);
    EXPECT_EQ(visitor.Player()->Arsenal->FreeSlotsCount, 8 + 8);
    const auto upgraded = visitor.Get<Ref<PlayerDTO>>("PUT", "/api/players/improvements/Arsenal/upgrade");
    EXPECT_EQ(upgraded->Arsenal->FreeSlotsCount, 12 + 8) << "once";
}

TEST(LocalServerShop, TheAnnexBringsAnArsenalToArmiesThatHaveNone) {
    DirectClient visitor;
    EditProfile(visitor.Host, [](ServerProfile& profile) {
        PlayerDTO& player = *profile.Player;
        player.Money->Real = 1'000;
        player.Arsenal->FreeSlotsCount = 0;
        for (RoomDTO& room : player.MilitaryBase->Rooms)
            for (RoomImprovementDTO& each : room.Improvements)
                if (each.Name == RoomImprovementName::Arsenal) each.Level = 0;
    });
    const auto bought = visitor.Get<Ref<PlayerDTO>>("POST", "/api/army/arsenal/slots/unlockextra");
    EXPECT_EQ(bought->Arsenal->FreeSlotsCount, 8 + 8);
}

TEST(LocalServerShop, ABoughtLegendIsTheRecruitWhoWasShown) {
    DirectClient visitor(StartPreset::Late);
    const auto last = [&] { return visitor.Player()->RecruitingField->Rookies.back()->InitialProfile; };
    const auto shown = last();
    while (visitor.Ask("POST", "/api/army/soldiers/8/levelup").Status == 200) {}  // the army rises meanwhile
    const auto bought = visitor.Get<IAPPurchaseDTO>("POST", "/api/shop/purchase",
                                                    Receipt("soldier." + ToLower(EnumName(shown.Class)), 1));
    const SoldierDTO& soldier = *bought.Army->Soldiers.back();
    EXPECT_EQ(soldier.Class, shown.Class);
    EXPECT_EQ(soldier.Experience, shown.InitialStats.Experience);
    EXPECT_EQ(soldier.HealthPoints, shown.InitialStats.HealthPoints);
    EXPECT_EQ(soldier.Training->Number, shown.InitialStats.TrainingsCount);
    EXPECT_NE(last().Class, shown.Class) << "the bought legend is no longer a recruit";
}

TEST(LocalServerShop, SoldiersForRealMoneyAreTrainedLikeTheBestOfTheArmy) {
    const Ref<PlayerDTO> before = DirectClient(StartPreset::Late).Player();
    int most = 0;
    for (const auto& each : before->Army->Soldiers) most = std::max(most, each->Training->Number);
    const SoldierClass recruit = before->RecruitingField->Rookies.back()->InitialProfile.Class;
    for (const std::string& product :
         {"soldier." + ToLower(EnumName(recruit)), std::string("soldier.vaylo"),
          std::string("offer.offerpackquelvin"), std::string("offer.veteranoffer")}) {
        DirectClient visitor(StartPreset::Late);
        const auto bought = visitor.Get<IAPPurchaseDTO>("POST", "/api/shop/purchase", Receipt(product, 1));
        const SoldierDTO& soldier = *bought.Army->Soldiers.back();
        EXPECT_GE(soldier.Training->Number, most * 9 / 10) << product;
        const auto untrained =
            DirectClient::Rules().GetBaseParameters(soldier.Class, soldier.Grade, soldier.Level);
        EXPECT_GT(soldier.HealthPoints, untrained.At(BaseParameter::HealthPoints)) << product;
    }
}

TEST(LocalServerShop, GoldMultipliersAndExpiredOffersAreDeliveredAsPromised) {
    DirectClient visitor(StartPreset::Army);
    auto buy = [&, transaction = 0](const std::string& product) mutable {
        return visitor.Get<IAPPurchaseDTO>("POST", "/api/shop/purchase", Receipt(product, ++transaction));
    };
    const int gold = buy("goldcoin2").Balance.Real;
    EXPECT_EQ(buy("somecoins").Balance.Real, gold + 200) << "the multiplier counts for bought gold, too";
    const int stars = visitor.Player()->SkillPoints;
    EXPECT_GT(buy("offer.starsoffer").SkillPoints, stars) << "the offer expired after the payment";
    const int before = visitor.Player()->Money->Real;
    EXPECT_EQ(buy("offer.veteranoffer").Balance.Real, before + 2 * 1'200) << "gold in offers counts, too";
}

/// The smallest package of gold has the regular price, to which discounts refer.
TEST(LocalServerShop, OffersBringAsMuchAsGoldOfTheSamePriceAndDiscountsAreTrue) {
    using enum configuration::InAppPurchaseContentType;
    const GameConfigProvider rules = DirectClient::Rules();
    const auto gold = rules.GetPurchases([](const auto& each) { return each.ContentType == Gold; });
    const double regular = gold.front().PriceUSD.ToDouble() / gold.front().GoldContent;
    const auto worthOf = [&](ResourceType type, int amount) {
        return rules.GetResourcePrice(type, amount, 24 * 100).Real;
    };
    for (const char* const first : {"somecoins", "goldcoin1", "goldcoin2", "goldcoin3"})
        for (const auto& product : rules.GetPurchases(
                 [](const auto& each) { return each.ContentType == Gold || each.ContentType == Offer; })) {
            SCOPED_TRACE(product.ProductId + " after " + first);
            DirectClient visitor(StartPreset::Army);
            const auto buy = [&](const std::string& name, int transaction) {
                return visitor.Get<IAPPurchaseDTO>("POST", "/api/shop/purchase", Receipt(name, transaction));
            };
            const auto before = buy(first, 1);
            const auto after = buy(product.ProductId.substr(std::strlen("com.lumbrook.kestrova.")), 2);
            const Money gained = after.Balance - before.Balance;
            const int worth = gained.Real + worthOf(ResourceType::Cash, gained.Virtual) +
                              worthOf(ResourceType::SkillPoints, after.SkillPoints - before.SkillPoints);
            if (worth == 0) continue;  // the shop doesn't sell certain cards for gold
            for (const auto& each : gold)
                if (each.PriceUSD <= product.PriceUSD)
                    EXPECT_GE(worth, each.GoldContent * before.GoldMultiplier) << each.ProductId;
            const double discount = rules.GetInAppPurchaseDiscountValue(product.ProductId);
            EXPECT_LE(product.PriceUSD.ToDouble() / (1 - discount),
                      worth / before.GoldMultiplier * regular + 0.001);
        }
}

TEST(LocalServerShop, AGoldMultiplierAlsoRaisesTheStarsOfAnOpenOffer) {
    DirectClient visitor(StartPreset::Army);
    EditProfile(visitor.Host, [](ServerProfile& profile) {
        profile.Player->OfferProgress->Offers.clear();
        profile.OffersMade = 1;  // the next one is StarsOffer
    });
    const auto shown = [&] {
        return visitor.Get<OfferProgressDTO>("PUT", "/api/shop/offers/synchronize")
            .Offers.at(0)
            ->Reward.SkillPoints;
    };
    const int before = shown();
    EXPECT_GT(before, 0);
    const Answer coin = visitor.Ask("POST", "/api/shop/purchase", Receipt("goldcoin2", 1));
    EXPECT_TRUE(FromJson<Envelope>(coin.Body).HasNewOffers) << "the game would still show the old amount";
    const int promised = shown();
    EXPECT_GT(promised, before);
    const int stars = visitor.Player()->SkillPoints;
    EXPECT_EQ(
        visitor.Get<IAPPurchaseDTO>("POST", "/api/shop/purchase", Receipt("offer.starsoffer", 2)).SkillPoints,
        stars + promised);
}

TEST(LocalServerShop, ASpecialOfferBringsEveryResourceThatItShows) {
    const Ref<ClientConfig> document = New(*DirectClient::Document());
    auto& contents = document->SpecialOffersPresentationsConfig.at(0).ContentsConfig;
    contents.clear();
    int amount = 0;
    for (const ResourceType type :
         {ResourceType::Gold, ResourceType::Cash, ResourceType::SkillPoints, ResourceType::SoldierXP})
        contents.push_back(New(configuration::ResourceContentConfig{{}, type, amount += 100}));
    DirectClient visitor(StartPreset::Army, document);
    const auto before = visitor.Player();
    EditProfile(visitor.Host, [](ServerProfile& profile) {  // the offer began before an update of the game
        for (const auto& each : profile.Player->OfferProgress->Offers) each->Reward = {};
    });
    visitor.LogIn();
    const auto after =
        visitor.Get<IAPPurchaseDTO>("POST", "/api/shop/purchase", Receipt("offer.veteranoffer", 1));
    EXPECT_EQ(after.Balance - *before->Money, (Money{100, 200}));
    EXPECT_EQ(after.SkillPoints - before->SkillPoints, 300);
    EXPECT_EQ(after.SoldierXP - before->SoldierXP, 400);
}

TEST(LocalServerShop, ABetterGoldMultiplierAlsoRaisesRewardsReceivedBefore) {
    DirectClient visitor;
    OAuthConnectRequestDTO facebook;
    facebook.SocialId = "Facebook-player";
    facebook.ClientAccessToken = "Facebook-token";
    int gold =
        visitor.Get<SocialConnectResponseDTO>("POST", "/api/account/facebook/connect", ToJson(facebook))
            .Balance.Real;
    const auto goldForPlaying = [&] {
        int sum = 0;
        for (const IngameTimeReward& each :
             visitor.Get<IngameTimeProgressDTO>("GET", "/api/ingameTime/synchronize").PossibleRewards)
            sum += each.Reward.Money.Real;
        return sum;
    };
    const int promised = goldForPlaying();
    int transaction = 0;
    for (const auto& [coin, more] : {std::pair("goldcoin1", 10), {"goldcoin3", 30}, {"goldcoin2", 0}}) {
        const auto bought =
            visitor.Get<IAPPurchaseDTO>("POST", "/api/shop/purchase", Receipt(coin, ++transaction));
        EXPECT_EQ(bought.Balance.Real, gold += more) << coin;
    }
    EXPECT_EQ(goldForPlaying(), 3 * promised);
}

TEST(LocalServerShop, NewOffersAreAnnouncedOnce) {
    DirectClient visitor(StartPreset::Army);
    const auto isAnnounced = [&] {
        return FromJson<Envelope>(visitor.Ask("GET", "/api/ingameTime/synchronize").Body).HasNewOffers;
    };
    EXPECT_TRUE(isAnnounced());
    const Answer answer = visitor.Ask("PUT", "/api/shop/offers/synchronize");
    const auto offers = FromJson<ResponseOk<OfferProgressDTO>>(answer.Body);
    EXPECT_FALSE(offers.HasNewOffers) << "client and server would ask and answer for ever";
    ASSERT_THAT(offers.Content.Offers, SizeIs(2));
    EXPECT_FALSE(isAnnounced());
    const auto comeBackAfter = [&](int hours) {
        visitor.Now = visitor.Now + TimeSpan::Hours(hours);
        visitor.Token = visitor.LogIn().Player->AuthToken;
        return visitor.Get<OfferProgressDTO>("PUT", "/api/shop/offers/synchronize");
    };
    const auto evening = comeBackAfter(6);
    ASSERT_THAT(evening.Offers, SizeIs(1)) << "the game would advertise the other one at each start";
    EXPECT_EQ(evening.Offers[0]->Type, OfferType::Content);
    const auto nextDay = comeBackAfter(18);
    EXPECT_THAT(nextDay.Offers, IsEmpty());
    EXPECT_GT(nextDay.WaitingNextOffersAt, visitor.Now);
}

TEST(LocalServerShop, TheFirstOfferWaitsForTheEndOfTheLessons) {
    DirectClient visitor;
    EditProfile(visitor.Host, [](ServerProfile& profile) {
        profile.Player->CampaignProgress->MissionId = DirectClient::Rules().GetMissionId(0, 5);
    });
    const auto countAfter = [&](const std::string& lesson) {
        visitor.Ask("PUT", "/api/players/tutorial/updateprogress/" + lesson);
        return visitor.Player()->OfferProgress->Offers.size();
    };
    EXPECT_EQ(countAfter("16_Conclusion"), 0u);
    EXPECT_EQ(countAfter("16-1_Conclusion"), 1u);
}

TEST(LocalServerShop, TheVeteransOfferEquipsHimWithItsRifle) {
    DirectClient visitor(StartPreset::Army);
    const auto offers = visitor.Get<OfferProgressDTO>("PUT", "/api/shop/offers/synchronize").Offers;
    const auto veteran = std::ranges::find(offers, "VeteranOffer", [](const auto& each) { return each->Id; });
    ASSERT_NE(veteran, offers.end());
    const SkillName rifle = (*veteran)->Reward.Skills.at(0).at(0).Name;
    visitor.Ask("POST", "/api/shop/purchase", Receipt("offer.veteranoffer", 1));
    const auto player = visitor.Player();
    EXPECT_TRUE(std::ranges::any_of(player->Army->Soldiers.back()->SkillSlots, [&](const SkillSlotDTO& slot) {
        return slot.Entity && slot.Entity->Name == rifle;
    }));
}

/// Even in the new army of a beginner.
TEST(LocalServerShop, SoldiersForRealMoneyCanUseTheCardsThatComeWithThem) {
    const GameConfigProvider rules = DirectClient::Rules();
    const std::string prefix = "com.lumbrook.kestrova.";
    int sold = 0;
    for (const auto& purchase : rules.GetPurchases([](const auto&) { return true; })) {
        DirectClient visitor;
        const std::size_t before = visitor.Player()->Army->Soldiers.size();
        visitor.Ask("POST", "/api/shop/purchase", Receipt(purchase.ProductId.substr(prefix.size()), 1));
        const auto player = visitor.Player();
        if (player->Army->Soldiers.size() == before) continue;
        ++sold;
        const SoldierDTO& soldier = *player->Army->Soldiers.back();
        std::vector<SkillSlotDTO> brought = soldier.SkillSlots;
        std::ranges::copy(player->Arsenal->OccupiedSlots, std::back_inserter(brought));
        for (const SkillSlotDTO& slot : brought)
            if (slot.Entity)
                EXPECT_TRUE(rules.CanAssignSkill(soldier.Class, soldier.Level, slot.Entity->Name))
                    << purchase.ProductId << ": " << EnumName(slot.Entity->Name);
    }
    EXPECT_GT(sold, 2);
}

TEST(LocalServerShop, TheVeteransGradeAllowsTheLevelAtWhichHeJoins) {
    constexpr int level = 45;
    DirectClient visitor(StartPreset::Army);
    EditProfile(visitor.Host, [](ServerProfile& profile) {
        profile.Player->Army->Soldiers[0]->Level = level;
        profile.Player->OfferProgress->Offers.clear();
        profile.OffersMade = 0;
    });
    visitor.Token = visitor.LogIn().Player->AuthToken;
    visitor.Ask("POST", "/api/shop/purchase", Receipt("offer.veteranoffer", 1));
    const Ref<SoldierDTO> veteran = visitor.Player()->Army->Soldiers.back();
    EXPECT_EQ(veteran->Class, SoldierClass::Sniper);
    EXPECT_EQ(veteran->Genome, Genome()) << "the veteran looks as in the offer's picture";
    EXPECT_EQ(veteran->Level, level);
    EXPECT_GE(DirectClient::Rules().GetMaxLevelForGrade(veteran->Grade), level);
}

TEST(LocalServerShop, AllOffersTakeTurnsExceptThoseThatAreUseless) {
    const auto offered = [](DirectClient& visitor) {
        std::set<std::string> all;
        for (int round = 0; round < 4; ++round) {
            for (const auto& each :
                 visitor.Get<OfferProgressDTO>("PUT", "/api/shop/offers/synchronize").Offers)
                all.insert(each->Id);
            visitor.Now = visitor.Now + TimeSpan::Days(1);
            visitor.Token = visitor.LogIn().Player->AuthToken;
            visitor.Now = visitor.Now + TimeSpan::Days(2);
            visitor.Token = visitor.LogIn().Player->AuthToken;
        }
        return all;
    };
    DirectClient visitor(StartPreset::Army);
    EXPECT_EQ(offered(visitor).count("OfferPackTesmorSkills"), 0u) << "no soldier can carry its cards yet";
    EditProfile(visitor.Host, [](ServerProfile& profile) { profile.Player->Army->Soldiers[0]->Level = 16; });
    EXPECT_THAT(offered(visitor), SizeIs(6));
    visitor.Ask("POST", "/api/shop/purchase", Receipt("soldier.brumhal", 1));
    EXPECT_EQ(offered(visitor).count("OfferPackQuelvin"), 0u);
}

TEST(LocalServerShop, ABoughtLegendIsNoLongerOffered) {
    DirectClient visitor(StartPreset::Army);
    const auto isOffered = [&] {
        const auto offers = visitor.Get<OfferProgressDTO>("PUT", "/api/shop/offers/synchronize").Offers;
        return std::ranges::any_of(offers, [](const auto& each) { return each->Id == "OfferPackQuelvin"; });
    };
    for (int day = 0; day < 20 && !isOffered(); ++day) {
        visitor.Now = visitor.Now + TimeSpan::Days(1);
        visitor.Token = visitor.LogIn().Player->AuthToken;
    }
    ASSERT_TRUE(isOffered());
    const Answer bought = visitor.Ask("POST", "/api/shop/purchase", Receipt("soldier.brumhal", 1));
    EXPECT_TRUE(FromJson<Envelope>(bought.Body).HasNewOffers) << "the shop must remove the bought legend";
    EXPECT_FALSE(isOffered());
}

TEST(LocalServerShop, VideosShortenHealingAndAreLimitedADay) {
    DirectClient visitor(StartPreset::Late);
    const TimeSpan before = visitor.Player()->Army->Soldiers[7]->Wound->Timer->RemainingTime(visitor.Now);
    const auto answer = visitor.Get<ApplyAdRewardResponseDTO>("POST", "/api/ads/reward/heal/8/0");
    const auto& timer = *answer.Army->Soldiers[7]->Wound->Timer;
    EXPECT_EQ(timer.IsStarted() ? timer.RemainingTime(visitor.Now) : TimeSpan{},
              std::max(before - TimeSpan::Minutes(30), TimeSpan{}));
    EXPECT_EQ(answer.AdRewards->AvailableAdTickets, 9);
    const auto late = visitor.Get<ApplyAdRewardResponseDTO>("POST", "/api/ads/reward/heal/1/0");
    EXPECT_EQ(late.AdRewards->AvailableAdTickets, 9) << "the soldier recovered during the video";
    EXPECT_EQ(visitor.Get<ApplyAdRewardResponseDTO>("POST", "/api/ads/reward/0/99/0").Balance.Real,
              answer.Balance.Real + 5);
    EXPECT_LT(visitor.Get<ApplyAdRewardResponseDTO>("POST", "/api/ads/reward/1/1000000/0").Balance.Virtual,
              answer.Balance.Virtual + 100'000);
    while (visitor.Ask("POST", "/api/ads/reward/0/5/0").Status == 200) {}
    EXPECT_EQ(visitor.ErrorCodeOf("POST", "/api/ads/reward/0/5/0"), 116) << "enough for today";
}

TEST(LocalServerShop, ATrainingEndedByAVideoWaitsForTheClientsRequest) {
    DirectClient visitor(StartPreset::Army);
    EditProfile(visitor.Host, [&](ServerProfile& profile) {
        SoldierDTO& soldier = *profile.Player->Army->Soldiers[0];
        soldier.Status = SoldierStatus::Training;
        soldier.Training->Timer->Start(TimeSpan::Minutes(20), visitor.Now);
    });
    const auto answer = visitor.Get<ApplyAdRewardResponseDTO>("POST", "/api/ads/reward/train/1/0");
    const SoldierDTO& soldier = *answer.Army->Soldiers[0];
    EXPECT_EQ(soldier.Status, SoldierStatus::Training) << "it would have missed the end";
    EXPECT_TRUE(soldier.Training->Timer->IsCompleted(visitor.Now));
    EXPECT_EQ(visitor.Get<SoldierOperationDTO>("PUT", "/api/soldiers/1/training/synchronize").Soldier->Status,
              SoldierStatus::Ready);
}

TEST(LocalServerShop, AVideoGivesTheRewardPromisedBeforeMidnightOnce) {
    DirectClient visitor(StartPreset::Army);
    visitor.Now = visitor.Now.Date() + TimeSpan::Days(1) - TimeSpan::Minutes(1);
    const int cash = visitor.Player()->Money->Virtual;
    EditProfile(visitor.Host, [](ServerProfile& profile) {
        for (const auto& each : profile.Player->AdRewards->Rewards)
            if (const auto bonus = each.As<BattleBonusAdRewardDTO>()) bonus->BonusReward.Money.Virtual = 500;
    });
    visitor.Now = visitor.Now + TimeSpan::Minutes(2);
    const std::string watch = "/api/ads/reward/battlebonus/0";
    EXPECT_EQ(visitor.Get<ApplyAdRewardResponseDTO>("POST", watch).Balance.Virtual, cash + 500);
    EXPECT_EQ(visitor.Get<ApplyAdRewardResponseDTO>("POST", watch).Balance.Virtual, cash + 500) << "once";
}

/// A player who plays for the configured play time rewards, which change from week to week.
struct Gamer : DirectClient {
    const std::vector<IngameTimeReward> Gifts = Player()->IngameTimeProgress->PossibleRewards;
    const TimeSpan TrackingInterval = Player()->IngameTimeProgress->TrackingInterval;

    void Play(TimeSpan time) {
        for (; time > TimeSpan(); time -= TrackingInterval) {
            Now = Now + TrackingInterval;
            Ask("GET", "/api/ingameTime/track");
        }
    }
    static std::string Collecting(const IngameTimeReward& gift) {
        return "/api/ingameTime/rewards/" + gift.Id + "/collect";
    }
    static std::string Owned(const PlayerDTO& player, const PlayerReward& more = {}) {
        int chests = int(more.Chests.size());
        for (const auto& each : player.Inventory->SlotItems) chests += each->ItemsCount;
        return Format("{0}, {1} stars, {2} experience, {3} chests", ToText(*player.Money + more.Money),
                      player.SkillPoints + more.SkillPoints, player.SoldierXP + more.SoldierXP, chests);
    }
};

TEST(LocalServerShop, PlayTimeIsRewarded) {
    Gamer gamer;
    for (const IngameTimeReward& gift : gamer.Gifts) {
        SCOPED_TRACE(gift.Id);
        EXPECT_FALSE(kestrova::IsEmpty(gift.Reward) && gift.Reward.Chests.empty());
        EXPECT_EQ(gamer.ErrorCodeOf("GET", Gamer::Collecting(gift)), 218);
        gamer.Play(gift.TimeSpent - gamer.Player()->IngameTimeProgress->OverallTime);
        const std::string promised = Gamer::Owned(*gamer.Player(), gift.Reward);
        EXPECT_EQ(gamer.Ask("GET", Gamer::Collecting(gift)).Status, 200);
        EXPECT_EQ(gamer.ErrorCodeOf("GET", Gamer::Collecting(gift)), 218) << "only once";
        EXPECT_EQ(Gamer::Owned(*gamer.Player()), promised);
    }
}

TEST(LocalServerShop, UncollectedPlayTimeRewardsAreGivenAtTheNextDaysLogin) {
    const AssetsFolder folder;  // a new language whose texts lack the letter's
    folder.Write("texts/pl/Notifications.json", "{}");
    Gamer gamer;
    gamer.Play(gamer.Gifts.at(1).TimeSpent);
    gamer.Ask("GET", Gamer::Collecting(gamer.Gifts[0]));
    const std::string promised = Gamer::Owned(*gamer.Player(), gamer.Gifts[1].Reward);
    gamer.Now = gamer.Now + TimeSpan::Days(1);
    const auto login = gamer.LogIn();
    EXPECT_EQ(Gamer::Owned(*login.Player), promised) << "the first one was collected already";
    EXPECT_EQ(login.InboxNotifications, 0) << "no letter for a few stars";
    EXPECT_EQ(login.Player->IngameTimeProgress->OverallTime, TimeSpan());
    gamer.Token = login.Player->AuthToken;
    gamer.Play(gamer.Gifts.back().TimeSpent);
    gamer.Now = gamer.Now + TimeSpan::Days(1);
    EXPECT_EQ(gamer.LogIn().InboxNotifications, 1) << "a letter tells of chests and VIP time";
}

TEST(LocalServerShop, ARewardReachedSinceTheLastReportIsGivenAtTheNextDaysLogin) {
    Gamer gamer;
    // The client has counted one interval more than the server.
    gamer.Play(gamer.Gifts.at(0).TimeSpent - gamer.TrackingInterval);
    const std::string promised = Gamer::Owned(*gamer.Player(), gamer.Gifts[0].Reward);
    gamer.Now = gamer.Now + TimeSpan::Days(1);
    const auto login = gamer.LogIn();
    EXPECT_EQ(Gamer::Owned(*login.Player), promised);
}

TEST(LocalServerShop, APlayerWhoComesEveryEveningFindsWhatIsNewEachDayAndWeek) {
    Gamer gamer;
    EditProfile(gamer.Host, [](ServerProfile& profile) { profile.Player->Money->Real = 1'000; });
    const DateTime first = gamer.Now.Date();
    constexpr std::array evenings = {22, 19, 18, 21, 18, 20, 22, 19, 18};  // hours
    for (std::size_t day = 0; day < evenings.size(); ++day) {
        SCOPED_TRACE(day);
        gamer.Now = first + TimeSpan::Hours(24 * std::int64_t(day) + evenings[day]);
        const auto player = gamer.Player();
        gamer.Token = player->AuthToken;
        const auto chest = gamer.Get<SupplyChestsResponseDTO>("POST", "/api/chests/supply/GoldChest");
        EXPECT_EQ(chest.Balance.Real, player->Money->Real) << "free";
        if (day % 7 == 0) EXPECT_EQ(gamer.ErrorCodeOf("POST", "/api/chests/supply/WeeklyEliteChest"), 0);
        gamer.Play(gamer.Gifts.at(0).TimeSpent);
        EXPECT_EQ(gamer.ErrorCodeOf("GET", Gamer::Collecting(gamer.Gifts[0])), 0);
    }
}

TEST(LocalServerShop, TheStrongboxFillsUpToItsBrim) {
    DirectClient visitor;
    visitor.Now = visitor.Now + TimeSpan::Hours(12);
    EXPECT_EQ(visitor.Get<StrongBoxOperationDTO>("PUT", "/api/players/strongbox/clean").Balance.Virtual,
              8'200);
    visitor.Now = visitor.Now + TimeSpan::Days(9);
    visitor.Token = visitor.LogIn().Player->AuthToken;
    EXPECT_EQ(visitor.Get<StrongBoxOperationDTO>("PUT", "/api/players/strongbox/clean").Balance.Virtual,
              10'600);
}

}  // namespace
}  // namespace kestrova::local_server
