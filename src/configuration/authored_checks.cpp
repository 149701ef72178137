#include "configuration/authored_checks.h"

#include "configuration/authored_file.h"
#include "engine/templates/authored_value.h"
#include "foundation/assets.h"
#include "foundation/development.h"
#include "foundation/json/authored_values.h"
#include "foundation/json/reader.h"

#include <map>
#include <set>

namespace kestrova::configuration {

namespace {

// In all tables, Member is the end of a member's path: "VipCampaignClasses.VipCampaignId". The first row that fits counts.

/// All other numbers are at least 0.
constexpr NumberLimits limits[] = {
    // Rewards and products: the player would get less than nothing, or nothing for his money.
    {"RewardsConfig.Gold", 1},
    {"RewardsConfig.CashInGold", 1},
    {"RewardsConfig.SkillPoints", 1},
    {"RewardsConfig.SoldierXPInGold", 1},
    {"RewardsConfig.DropWeight", 1},
    {"DropChance", 0.0001, 1},
    {"ChestCount", 1},
    {"GoldContent", 1},
    {"GoldMultiplierContent", 1},
    {"DaysCount", 1},
    {".Months", 0, 12},  // 0 ends the sale
    // Shares, which are written as 0.5 or as 50
    {"PresentationConfig.DiscountValuePercent", 0, 0.99},
    {"BonusDropConfig.0", 0, 1},
    {"BonusDropConfig.1", 0, 1},
    {"SoldierSellPriceReturnRate", 0, 1},
    {"RatingKeepingPercent", 0, 100},
    // Base, squad and map have no more places.
    {"RookiesLimit", 1, 4},
    {"FightingSquadLimit", 1, 6},
    {"MissionsLimit", 0, 3},
    {"GymExtraCapacity", 0, 1},
    // The game would find no hat, no face and no survivor.
    {"HatsCount", 1},
    {"FacesCount", 1},
    {"HealthBaseValue", 1},
    {"Improvements.Levels", 1},
    // These may be negative.
    {"MissionLevelRandomMin", -100},
    {".Levels", -100},  // in Armies.json
};

/// Members of a file in assets/configuration/ that name another file.
struct AssetRule {
    std::string_view File, Member, Asset;
};
constexpr AssetRule assetNames[] = {
    {"SoldierLooks.json", ".Body", "models/Soldiers/*.model"},
    {"SoldierLooks.json", ".Hats", "models/Soldiers/*.model"},
    {"SoldierLooks.json", ".Cloths", "materials/Soldiers/*.json"},
    {"SoldierLooks.json", ".Faces", "materials/Soldiers/*.json"},
    {"Weapons.json", ".Bullet", "objects/battle/*.json"},
    {"Weapons.json", ".HitEffects", "objects/battle/*.json"},
    {"Weapons.json", ".MissEffect", "objects/battle/*.json"},
    {"Weapons.json", ".MuzzleEffect", "objects/battle/*.json"},
    {"Weapons.json", ".Animation", "animation/*.json"},
    {"Chests.json", ".Picture", "ui/sprites/*.svg"},
    {"Chests.json", ".Icon", "ui/sprites/*.svg"},
    {"IngameTimeRewardsPresentationConfig.json", ".IconName", "ui/sprites/*.svg"},
    {"MilitaryBaseConfig.json", ".IconId", "ui/sprites/*.svg"},
};

struct NameRule {
    std::string_view Member, Known;
};

/// Members that name an entry, and the members with the names of all such entries.
constexpr NameRule entryNames[] = {
    {"ChestsQualityConfig.ChestsConfig", "ChestsConfig.Id"},
    {"ChestsConfig.RewardsPacksConfig", "RewardsPacksConfig.Id"},
    {"RewardsPacksConfig.VipSubscriptionId", "VipSubscriptionsConfig.Id"},
    {"ChestProvidersPresentationConfig.ProviderId", "ChestProviders.Id"},
    {"PresentationConfig.ProductId", "Purchases.ProductId"},
    {"SpecialOffersPresentationsConfig.OfferId", "Purchases.OfferContent"},
    {"CampaignClasses.VipCampaignId", "StagePresentationConfig.VipCampaignId"},
    {"CampaignClasses.VipCampaignStageId", "StagePresentationConfig.StageId"},
    {"OpponentsConfig.StagesConfig.MissionId", ""},  // in Missions.json
    {"MissionId", "CampaignsConfig.StagesConfig.Missions"},
    {"SkillRewardsConfig.SkillLevel", "SkillLevelsConfig.Level"},
    {"InitialSkills.Level", "SkillLevelsConfig.Level"},
    {"Skills.SoldierLevel", "SoldierLevelsConfig.Level"},
    {"LegendarySoldiersConfigs.MinLevel", "SoldierLevelsConfig.Level"},
    {"LegendarySoldiersConfigs.MaxLevel", "SoldierLevelsConfig.Level"},
    {"SoldierGradesConfig.MaxLevel", "SoldierLevelsConfig.Level"},
    {"TrainingNumber", "TrainingNumbersConfig.Number"},
};

const NameRule* RuleOf(std::string_view path) {
    const auto found =
        std::ranges::find_if(entryNames, [&](const NameRule& each) { return path.ends_with(each.Member); });
    return found == std::end(entryNames) || found->Known.empty() ? nullptr : &*found;
}

void CheckAsset(JsonReader& reader, std::string_view file, std::string_view path) {
    const auto rule = std::ranges::find_if(assetNames, [&](const AssetRule& each) {
        return path.ends_with(each.Member) && file.ends_with(each.File);
    });
    if (rule == std::end(assetNames)) return;
    const std::string name(reader.Text());
    if (name.empty()) return;  // for example a weapon without a muzzle flash
    std::string asset(rule->Asset);
    asset.replace(asset.find('*'), 1, name);
    if (!Assets::Exists(asset)) reader.Fail("There is no file assets/" + asset + ".");
}

}  // namespace

void CheckNumbersAndAssets(const std::string& file, const std::string& text) {
    const auto check = [&](JsonReader& reader) {
        std::string path;
        ForEachAuthoredValue(reader, path, [&] {
            CheckNumber(reader, path, limits);
            // A released game may come without the drawings from which the build has made its pictures.
            if (IsDevelopmentBuild) CheckAsset(reader, file, path);
        });
    };
    ReadJson(text, check, {.Source = file});
}

void CheckNamedEntries(const std::vector<std::string>& files) {
    std::map<std::string_view, std::set<std::string, std::less<>>> known;
    std::vector<std::pair<const NameRule*, AuthoredValue>> names;
    for (const NameRule& rule : entryNames)
        if (!rule.Known.empty()) known[rule.Known];
    for (const std::string& file : files) {
        const std::string name = "GameConfiguration/" + file;
        const auto source = std::make_shared<const AuthoredText>(
            AuthoredText{"configuration/" + name + ".json", ReadConfigurationText(name)});
        AuthoredValue{file, source, source->Json}.Read([&](JsonReader& reader) {
            std::string path = file;
            ForEachAuthoredValue(reader, path, [&] {
                for (auto& [member, entries] : known)
                    if (path.ends_with(member)) entries.emplace(reader.Raw());
                if (const NameRule* const rule = RuleOf(path))
                    names.push_back({rule, {path, source, reader.Raw()}});
            });
        });
    }
    for (const auto& [rule, name] : names)
        if (!known.at(rule->Known).contains(name.Json) && name.Json != "\"\"")
            name.Fail(fmt::format("There is no {} {}.", rule->Known, name.Json));
}

}  // namespace kestrova::configuration
