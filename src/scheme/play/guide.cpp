/*
 * Loads the tutorial match and the practice match from one XML document, and the tips and
 * on-screen guides from tables. Lists of attributes map XML to fields, and OnXMLLoad walks the
 * elements and applies the list that fits each one. The conditions of a tip are records made by
 * kind through a ParamFamily, and each record reads its own keys in Init.
 */
#include "scheme/play/guide.h"

#include <algorithm>
#include <functional>

#include "scheme/reading/attributes.h"

namespace VoScheme {
namespace {

const Attributes<SScpGuideDungeon> tutorial = {
    {"Init", "sceneID", &SScpGuideDungeon::nSceneID},
    {"Init", "dungeonID", &SScpGuideDungeon::nDungeonID},
    {"Init", "gold", &SScpGuideDungeon::nGold},
    {"Init", "heroExp", &SScpGuideDungeon::nHeroExp},
    {"Init", "actorExp", &SScpGuideDungeon::nActorExp},
    {"Init", "PlayModel", &SScpGuideDungeon::nPlayModel},
    {"Init", "VersusType", &SScpGuideDungeon::nVersusType},
};

// A step's ball and its scene objects come from different child elements but land in the same
// SGuideDungeonInfo, so each element has a list of its own.
const Attributes<SGuideDungeonInfo> ballOfStep = {{"", "pos", &SGuideDungeonInfo::ballPos}};
const Attributes<SGuideDungeonInfo> thingsOfStep = {{"", "ids", &SGuideDungeonInfo::nSceneObjID}};

// Heroes of a step get no user id, camp, name or local flag from the XML; those fields keep their
// defaults.
const Attributes<SGuideDungeonHeroInfo> heroOfStep = {
    {"", "id", &SGuideDungeonHeroInfo::nHeroID}, {"", "holdBall", &SGuideDungeonHeroInfo::bHoldBall},
    {"", "pos", &SGuideDungeonHeroInfo::pos},    {"", "bornBuff", &SGuideDungeonHeroInfo::nBornBuffID},
    {"", "AI", &SGuideDungeonHeroInfo::nAIID},
};

// Here "id" is the user's id and "heroID" the hero's, whereas in the lists for steps and for
// practice heroes "id" is the hero's. Mixing up the lists would fill the wrong field.
const Attributes<SGuideDungeonHeroInfo> player = {
    {"", "id", &SGuideDungeonHeroInfo::nUserID},      {"", "heroID", &SGuideDungeonHeroInfo::nHeroID},
    {"", "camp", &SGuideDungeonHeroInfo::nCamp},      {"", "local", &SGuideDungeonHeroInfo::bLocal},
    {"", "name", &SGuideDungeonHeroInfo::szHeroName},
};

// The targets are fields of the table itself, not of m_Data, so the practice match and the
// tutorial keep separate values for gold and experience. The getters with bGuide choose between
// them.
const Attributes<SchemeGuideDungeon> practice = {
    {"", "sceneID", &SchemeGuideDungeon::m_nGuideLocalSceneID},
    {"", "dungeonID", &SchemeGuideDungeon::m_nGuideLocalDungeonID},
    {"", "gold", &SchemeGuideDungeon::m_nGold},
    {"", "heroExp", &SchemeGuideDungeon::m_nHeroExp},
    {"", "actorExp", &SchemeGuideDungeon::m_nActorExp},
    {"", "PlayModel", &SchemeGuideDungeon::nPlayModel},
    {"", "VersusType", &SchemeGuideDungeon::nVersusType},
};

const Attributes<SGuideDungeonHeroInfo> practiceHero = {
    {"", "id", &SGuideDungeonHeroInfo::nHeroID},   {"", "camp", &SGuideDungeonHeroInfo::nCamp},
    {"", "local", &SGuideDungeonHeroInfo::bLocal}, {"", "name", &SGuideDungeonHeroInfo::szHeroName},
    {"", "AI", &SGuideDungeonHeroInfo::nAIID},
};

}  // namespace

// Finds the first hero with this id, or returns null. The pointer leads into heroInfo and is valid
// only until that vector changes or the table is loaded again.
const SGuideDungeonHeroInfo* SGuideDungeonInfo::Get(uint32_t nHeroID) const {
    auto found = std::ranges::find(heroInfo, nHeroID, &SGuideDungeonHeroInfo::nHeroID);
    return found == heroInfo.end() ? nullptr : &*found;
}

bool SchemeGuideDungeon::OnXMLLoad(const VoXMLReader& reader, int32_t) {
    // Steps and players are appended below, so without this reset a second load would add to those
    // of the first.
    m_Data = {};
    const pugi::xml_node guide = Element(reader, reader.mRootNode, "Guide");
    ReadAttributes(reader, guide, m_Data, tutorial);
    int32_t stepCount = 0;
    // The target is a bare integer, not a struct, so std::identity stands where other lists have a
    // pointer to a member.
    ReadAttributes(reader, guide, stepCount, {{"Init", "stepCount", std::identity{}, AtLeast(0)}});
    // Steps are numbered from 0: a stepCount of 3 reads StepInfo0, StepInfo1 and StepInfo2, and a
    // StepInfo3 would be ignored.
    for (int32_t i = 0; i < stepCount; ++i) {
        const pugi::xml_node element = Element(reader, guide, Format("StepInfo{0}", i).c_str());
        // The reference stays good for the whole pass, because dungeonInfo grows again only at the
        // start of the next one.
        SGuideDungeonInfo& info = m_Data.dungeonInfo.emplace_back();
        // pugixml's child returns a null node, which tests as false, if there is no such element.
        // A step without a ball or scene objects keeps its defaults.
        if (const auto ball = element.child("BallInfo")) ReadAttributes(reader, ball, info, ballOfStep);
        if (const auto things = element.child("SceneObjID")) ReadAttributes(reader, things, info, thingsOfStep);
        ReadChildren(reader, element.child("HeroInfo"), info.heroInfo, heroOfStep);
    }
    ReadChildren(reader, Element(reader, guide, "Players"), m_Data.mPlayers, player);

    const pugi::xml_node local = reader.mRootNode.child("GuideLocal");
    if (local) ReadAttributes(reader, local, *this, practice);
    // Runs even without a GuideLocal element, so that heroes from an earlier load don't stay
    // behind.
    m_GuideLocalHeroes.clear();
    ReadChildren(reader, local, m_GuideLocalHeroes, practiceHero);
    return true;
}

ParamFamily<GuideDungeonTipParam>& GuideDungeonTipParam::Family() {
    using Kind = GuideDungeonTipConditionType;
    // The lambda runs once, on the first call, and registers a record for each value of
    // GuideDungeonTipConditionType. A new kind needs both an enum value and a line here. setKind
    // copies the kind into nType, so a record can be told apart later without a cast.
    static ParamFamily<GuideDungeonTipParam> tips = [] {
        const auto setKind = [](GuideDungeonTipParam& param, int32_t kind, const Dictionary&) { param.nType = kind; };
        ParamFamily<GuideDungeonTipParam> family("SchemePassiveSkill", setKind);
        family.Register<GuideDungeonTipParam_SelfKeepBall>(Kind::SelfKeepBall);
        family.Register<GuideDungeonTipParam_TeamKeepBall>(Kind::TeamKeepBall);
        family.Register<GuideDungeonTipParam_EnemyKeepBall>(Kind::EnemyKeepBall);
        family.Register<GuideDungeonTipParam_TargetInRange>(Kind::TargetInRange);
        family.Register<GuideDungeonTipParam_OutRangeDoor>(Kind::OutRangeDoor);
        family.Register<GuideDungeonTipParam_DisKeeper>(Kind::DisKeeper);
        family.Register<GuideDungeonTipParam_HPPercent>(Kind::HPPercent);
        family.Register<GuideDungeonTipParam_NearlyEnemyDoor>(Kind::NearlyEnemyDoor);
        family.Register<GuideDungeonTipParam_NearlySelfDoor>(Kind::NearlySelfDoor);
        family.Register<GuideDungeonTipParam_Death>(Kind::Death);
        family.Register<GuideDungeonTipParam_HoldInvincible>(Kind::HoldInvincible);
        return family;
    }();
    return tips;
}

// Serves three kinds that read the same key. Who has to hold the ball follows from the kind of the
// record, not from its fields.
bool GuideDungeonTipParam_KeepBall::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "keep", bKeep);
    return true;
}

bool GuideDungeonTipParam_TargetInRange::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "targetType", nTargetType);
    ReadKey(DicParam, "range", nRange);
    ReadKey(DicParam, "exist", bExist);
    return true;
}

bool GuideDungeonTipParam_OutRangeDoor::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "inRange", bInRange);
    return true;
}

// Two conditions with the same range and opposite "great" never hold together: at a range of 5000,
// one wants the holder beyond 5000 and the other at 5000 or nearer.
bool GuideDungeonTipParam_DisKeeper::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "range", nRange);
    ReadKey(DicParam, "great", bGreat);
    return true;
}

// If both keys are missing, the condition asks for at most 0 percent of the hit points.
bool GuideDungeonTipParam_HPPercent::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "percent", nPercent);
    ReadKey(DicParam, "great", bGreat);
    return true;
}

bool GuideDungeonTipParam_NearlyDoor::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "nearly", bNearly);
    return true;
}

bool GuideDungeonTipParam_Death::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "death", bDeath);
    return true;
}

bool GuideDungeonTipParam_HoldInvincible::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "time", nTime);
    ReadKey(DicParam, "great", bGreat);
    return true;
}

const Columns<SScpGuideDungeonTip> SScpGuideDungeonTip::columns = {
    {0, &SScpGuideDungeonTip::nID},
    {2,
     [](const Cell& cell, SScpGuideDungeonTip& row) {
         ParseBlocks(cell, row.szCondition);
         // An empty list always holds, so a filled cell from which nothing could be read would
         // turn into a tip without conditions. An empty cell is a legitimate way to ask for that
         // and isn't logged.
         if (row.szCondition.empty() && !cell.text.empty())
             cell.LogError("no condition can be read, so the tip always holds");
     }},
    {3, &SScpGuideDungeonTip::nInterval},
    {4, &SScpGuideDungeonTip::szAction},
};

const Columns<SScpGuide> SScpGuide::columns = {
    {0, &SScpGuide::nID},
    {2, &SScpGuide::nPreID},
    {3, &SScpGuide::szCheckFun},
    {4, &SScpGuide::nSteps},
};

// The fade-out time in column 11 is read as a whole number and then converted, although its field
// is a float.
const Columns<SScpGuideSteps> SScpGuideSteps::columns = {
    {0, &SScpGuideSteps::nID},
    {2, &SScpGuideSteps::nTriggerType},
    {3, &SScpGuideSteps::szTriggerParam},
    {4, &SScpGuideSteps::szCheckFun},
    {5, &SScpGuideSteps::nEffectType},
    {6, &SScpGuideSteps::szEffectParam},
    {7, &SScpGuideSteps::szHandAtUI},
    {8, &SScpGuideSteps::szUIActive},
    {9, &SScpGuideSteps::szTitle},
    {10, &SScpGuideSteps::szDesc},
    {11, &SScpGuideSteps::nDescFadeOutTime,
     [](const Cell& cell, float& field) { field = static_cast<float>(ExpectNumber<int32_t>(cell.text)); }},
    {12, &SScpGuideSteps::bTimeOverDoNext},
    {13, &SScpGuideSteps::bJump},
    {14, &SScpGuideSteps::szTargetEvent},
    {15, &SScpGuideSteps::nClickTime},
    {16, &SScpGuideSteps::nAudioID},
    {17, &SScpGuideSteps::bShowClickFX},
    {18, &SScpGuideSteps::bShowClickDesc},
    {19, &SScpGuideSteps::szClickDescPos},
    {20, &SScpGuideSteps::bSendFinish},
    {21, &SScpGuideSteps::nJumpToGuideID},
    {22, &SScpGuideSteps::nJumpToGuideStepID},
    {23, &SScpGuideSteps::bShowClickMaskOnEnd},
    {24, &SScpGuideSteps::bCombatReConnect},
    {25, &SScpGuideSteps::bDungeonExitFinish},
};

}  // namespace VoScheme
