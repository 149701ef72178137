#include "configuration/document/client_config.h"
#include "configuration/game_config_provider.h"
#include "configuration/lookup.h"
#include "engine/templates/fields.h"
#include "foundation/asset_names.h"
#include "foundation/rounding.h"

namespace kestrova::configuration {

namespace {

const SkillLevelConfig& LevelOf(const ClientConfig& config, int skillLevel) {
    return Require(config.SkillLevelsConfig, &SkillLevelConfig::Level, skillLevel,
                   "Can't find skill level config for skill level {0}");
}

const SkillGradeConfig& GradeOf(const ClientConfig& config, SkillGrade grade) {
    return Require(config.SkillGradesConfig, &SkillGradeConfig::Grade, grade,
                   "Can't find skill grade config for grade {0}");
}

/// The highest level of the grade that a card with these points reaches, or null. If several levels need the same
/// points, returns the last of them.
const SkillLevelConfig* FindReachedLevel(const ClientConfig& config, SkillGrade grade, int points) {
    const SkillLevelConfig* reached = nullptr;
    for (const SkillLevelConfig& each : config.SkillLevelsConfig)
        if (each.Grade == grade && each.Points <= points && (!reached || each.Points >= reached->Points))
            reached = &each;
    return reached;
}

const SkillLevelConfig& LevelOf(const ClientConfig& config, SkillGrade grade, int points) {
    if (const SkillLevelConfig* level = FindReachedLevel(config, grade, points)) return *level;
    throw InvalidOperationError(
        Format("Can't find skill level config for skill grade {0} and skill points {1}", grade, points));
}

const SkillLevelConfig& FirstLevelOf(const ClientConfig& config, SkillGrade grade) {
    const SkillLevelConfig* first = nullptr;
    for (const SkillLevelConfig& each : config.SkillLevelsConfig)
        if (each.Grade == grade && (!first || each.Points < first->Points)) first = &each;
    if (!first) throw InvalidOperationError(Format("There are no skill levels of grade {0}.", grade));
    return *first;
}

const SkillLevelConfig& LastLevelOf(const ClientConfig& config, SkillGrade grade) {
    return LevelOf(config, grade, std::numeric_limits<int>::max());
}

const SkillLevelConfig& HighestLevel(const ClientConfig& config) {
    if (config.SkillLevelsConfig.empty()) throw InvalidOperationError("There are no skill levels.");
    return config.SkillLevelsConfig.back();
}

struct GradeLook {
    const char* Sprite;
    const char* ColorCode;
    const char* Tint;
};

const GradeLook& LookOf(SkillGrade grade) {
    using namespace Constants;
    static const GradeLook looks[] = {
        {Sprites::GREEN_SKILL_BACKGROUND, ColorCodes::SKILL_GREEN, Colors::SKILL_GREEN_LIGHT},
        {Sprites::YELLOW_SKILL_BACKGROUND, ColorCodes::SKILL_YELLOW, Colors::SKILL_YELLOW_LIGHT},
        {Sprites::ORANGE_SKILL_BACKGROUND, ColorCodes::SKILL_ORANGE, Colors::SKILL_ORANGE_LIGHT},
        {Sprites::PURPLE_SKILL_BACKGROUND, ColorCodes::SKILL_PURPLE, Colors::SKILL_PURPLE_LIGHT},
        {Sprites::SCARLET_SKILL_BACKGROUND, ColorCodes::SKILL_SCARLET, Colors::SKILL_SCARLET_LIGHT},
    };
    static const GradeLook unknown{Sprites::GREEN_SKILL_BACKGROUND, ColorCodes::WHITE,
                                   Colors::SKILL_GREEN_LIGHT};
    return grade >= SkillGrade::Common && grade <= SkillGrade::Legendary ? looks[int(grade)] : unknown;
}

}  // namespace

int GameConfigProvider::NewSkillPrice() const { return GameConfig().SkillPointsToBuySkill; }
int GameConfigProvider::MaxLevel() const { return HighestLevel(*config_).Level; }
int GameConfigProvider::MaxPoints() const { return HighestLevel(*config_).Points; }

int GameConfigProvider::GetLevel(SkillGrade grade, int points) const {
    return LevelOf(*config_, grade, points).Level;
}

int GameConfigProvider::GetLevelInGrade(SkillGrade grade, int points) const {
    return GetLevel(grade, points) - GetMinLevelForGrade(grade) + 1;
}

int GameConfigProvider::GetMinLevelForGrade(SkillGrade grade) const {
    return FirstLevelOf(*config_, grade).Level;
}
int GameConfigProvider::GetMaxLevelForGrade(SkillGrade grade) const {
    return LastLevelOf(*config_, grade).Level;
}
SkillGrade GameConfigProvider::GetGrade(int skillLevel) const { return LevelOf(*config_, skillLevel).Grade; }
int GameConfigProvider::GetPoints(int skillLevel) const { return LevelOf(*config_, skillLevel).Points; }
int GameConfigProvider::GetMinPointsForGrade(SkillGrade grade) const {
    return FirstLevelOf(*config_, grade).Points;
}
int GameConfigProvider::GetMaxPointsForGrade(SkillGrade grade) const {
    return LastLevelOf(*config_, grade).Points;
}

SkillGrade GameConfigProvider::GetMaxGradeForPoints(int points) const {
    for (SkillGrade grade = SkillGrade::Legendary;; grade = Previous(grade))
        if (GetMinPointsForGrade(grade) <= points || IsFirst(grade)) return grade;
}

int GameConfigProvider::GetPointsRequiredForNextLevel(SkillGrade grade, int points) const {
    const int level = GetLevel(grade, points);
    return level == MaxLevel() ? 0 : GetPoints(level + 1) - points;
}

int GameConfigProvider::GetSellPrice(SkillGrade grade, int points) const {
    return TruncateToInt(LevelOf(*config_, grade, points).SellingPriceFactor * points);
}

int GameConfigProvider::GetLevelUpPrice(SkillGrade grade, int points) const {
    return TruncateToInt(GradeOf(*config_, grade).LevelUpPriceFactor *
                         GetPointsRequiredForNextLevel(grade, points));
}

Money GameConfigProvider::GetGradeUpPrice(SkillGrade grade) const {
    return {GradeOf(*config_, grade).GradeUpPriceReal, 0};
}

TimeSpan GameConfigProvider::GetGradeUpTime(SkillGrade grade) const {
    return GradeOf(*config_, grade).GradeUpTime;
}

const AttackSkillConfig& GameConfigProvider::AttackSkillConfig() const {
    return *GameConfig().AttackSkillConfig;
}

const SkillPresentationConfig& GameConfigProvider::GetSkillPresentationConfig(SkillName skill) const {
    return Require(config_->SkillsPresentationConfig, &SkillPresentationConfig::Skill, skill,
                   "Can't find presentation configuration fro skill {0}");
}

std::string GameConfigProvider::GetSkillBackgroundSpriteName(SkillGrade grade) {
    return LookOf(grade).Sprite;
}
std::string GameConfigProvider::GetSkillBackgroundColorCode(SkillGrade grade) {
    return LookOf(grade).ColorCode;
}
Color GameConfigProvider::GetSkillColor(SkillGrade grade) { return Color::Named(LookOf(grade).Tint); }

}  // namespace kestrova::configuration
