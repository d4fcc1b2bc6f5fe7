/*
 * Gives the scheme tables fixed numbers and declares the lookup from such a number to a printable
 * name. The SchemeID values serve as template arguments of the table classes, which ties a class
 * to its table at compile time. KySchemeType tells the two file formats apart.
 */
#pragma once

#include <cstdint>
#include <string>

namespace VoBase {}

namespace VoScheme {

using namespace VoBase;

// The numbers by which the manifest names the tables.
enum class SchemeID : uint32_t {
    None = 0,
    Client = 2,
    // The numbers are written out and have gaps, so a table added in between leaves the others
    // unchanged.
    Global = 4,
    Language = 5,
    ResLoad = 6,
    Dungeon = 8,
    AI = 9,
    Role = 10,
    Skill = 11,
    Buff = 12,
    CameraPath = 13,
    Scene = 14,
    CombatTips = 16,
    CameraFXEffect = 17,
    HeroResInfo = 18,
    Praise = 19,
    Audio = 20,
    SkillCloseUp = 21,
    MazeMap = 22,
    DummyName = 27,
    HeadIcon = 28,
    SceneObjects = 29,
    Guide = 32,
    GuideSteps = 33,
    GuideDungeon = 34,
    SceneSkill = 35,
    Item = 38,
    HeroSkin = 40,
    HeroMVPInfo = 41,
    Level = 42,
    SkinResInfo = 43,
    Shop = 44,
    EmojiIcon = 47,
    StatisticsEvent = 52,
    Activity = 53,
    Task = 55,
    CombatCalculate = 56,
    TipsAudio = 58,
    PassiveSkill = 59,
    ClientURL = 60,
    CptveLevel = 61,
    GuideDungeonTip = 62,
    ChipSlot = 63,
    ChipProp = 64,
    PushNotification = 65,
    Consume = 66,
    ItemClip = 67,
    ChipDropWeight = 68,
    Box = 69,
    Rank = 70,
    PreLoadRes = 71,
    CptveSeason = 74,
    GoalFXBulletTime = 76,
    HeroChipInfo = 77,
    ItemBroadcast = 78,
    SkillLevel = 81,
    SkillUnLock = 82,
    PassiveSkillLevel = 83,
    HeroModelUITreePoint = 84,
    CombatBox = 85,
    Store = 86,
    IndividualMatch = 87,
    HeroLevelPrize = 88,
    HeroSkillLevel = 89,
    HeroCptveLevel = 90,
    CptvePrize = 91,
    SignIn = 94,
    Championship = 95,
    CustomModel = 96,
    // Follows CustomModel, so it is 97: a bound above the ids, not a count of them, because the
    // numbers have gaps.
    Max,
};

enum class KySchemeType : uint8_t { XML = 0, CSV = 1 };

// The name of a table's id, or its number if it has none.
std::string TableName(SchemeID nID);

}  // namespace VoScheme
