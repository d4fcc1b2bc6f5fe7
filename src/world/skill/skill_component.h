#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "base/game/object_types.h"
#include "base/game/skill_types.h"
#include "base/math/vector.h"
#include "scheme/play/skill_ranges.h"
#include "world/object/obj.h"
#include "world/skill/cooldown.h"

namespace VoWorld {

class ISkillLoopHandler;
class ISkillSlipHandler;

// The indexes of ObjComSkill::mRunningData. A new cast sets those marked "cleared" to 0.
struct SkillRunningDatas {
    enum Value : int32_t {
        RunningIndex = 0,       // cleared; the step that runs
        RunningType = 1,        // cleared; the kind of step that was started last
        Channel = 2,            // cleared; milliseconds channelled
        CurAnimIndex = 3,       // the animation, and with it the bullet, of this cast
        EnergyTime = 4,         // milliseconds since energy was gained
        SlipLength = 5,         // cleared; how far the dash has come
        Loop = 6,               // cleared; how often the cast was asked to end
        ChargePower = 7,        // cleared; 0 to 1000
        MoveLength = 8,         // moved since a bullet last turned it into damage
        ElectricityWallID = 9,  // the wall that stands
        SlipMaxLength = 10,     // how far the dash is to come
        ChannelDone = 18,       // cleared; 1 after the whole channel
        Max = 19,
    };
};
using SkillRunningData = SkillRunningDatas::Value;

struct SObjComSkillInit {
    std::vector<uint32_t> nSkillIDs;
    uint32_t nShootDoorID = 0;
};

// The skills of a hero or follower, and the state of the one that he casts.
class ObjComSkill : public ObjComOf<ObjComType::Skill, SObjComSkillInit> {
public:
    bool mNeedUpdate() const override { return true; }
    bool Create(const SObjComSkillInit& init);
    void Update(uint32_t nDeltaTime) override;
    void Reset() override;

    // Lists of skills go by SkillType; 0 stands for none.
    bool SetSkillIDs(std::span<const uint32_t> ids);
    // Replaces the hero's skills with those in nNewIDs for a while. With bReset and the same list, it restores his own.
    void ResetSkillIDs(bool bReset, std::span<const uint32_t> nNewIDs);
    const SScpSkill* GetSScpSkill(SkillType type) const { return mScps[type]; }

    // Begins a cast: false when there is no such skill.
    bool OnSkillStart(SkillType type);
    bool OnSkillStart(uint32_t nSkillID, SkillType type);
    bool IsChannelDone(uint32_t nTimePass);
    bool mIsRunningDone();  // goes on to the next step; true when there is none
    uint8_t GetAnimIndex(SkillType nType, uint8_t nMaxCount);
    // A cast keeps its first handler of each sort. These log a second one and return false, and the caller must end it.
    bool SetSlipHandler(std::shared_ptr<ISkillSlipHandler> handler);
    bool SetLoopHandler(std::shared_ptr<ISkillLoopHandler> handler);
    // Makes a loop step end with its next tick, and has the view told when the cast ends.
    void RaiseLoop() { ++mRunningData[SkillRunningData::Loop]; }
    bool mCanMove() const;
    SSkillRangeInfo mCurRangeInfo() const;    // the range of the cast's skill now, with any buff that came meanwhile
    void FireDirection(KyVector2 dir) const;  // turns the caster's view toward dir
    void FireTargets(std::span<Obj* const> targets) const;  // tells the caster's view whom the cast is aimed at

    void ResetSkillCount(SkillType type) { mCooldown.ResetSkillCount(type); }
    void ReduceCD(SkillType nType, uint32_t nTime);
    // Whether the skill's own conditions hold. If not, msgKey tells the player why.
    bool SkillConditionCheck(SkillType type, std::string& msgKey) const;

    // The aim that the skill would choose by itself: the direction in x and z, the distance in y. It keeps its target
    // from call to call while that lives and is in range; bStart makes it choose anew.
    Vector3 GetSkillUIDir(SkillType type, bool bStart);
    // Turns an aim sideways by chance. Pass bUI outside a tick, so that the match's random numbers aren't touched.
    Vector3 GetRandomSectorSkillDir(SkillType skillType, const Vector3& skillDir, bool bUI) const;
    void AddTo(StateDigest& state) const override;

    std::array<const SScpSkill*, SkillType::Max> mScps{};  // the skills that he has now; null: none
    std::array<uint32_t, SkillType::Max> mSkillIDs{};      // his own skills, without replacements
    uint32_t nShootDoorID = 0;                             // the skill that replaces the pass in a shot at goal
    SkillCooldown mCooldown{*this};

    // The cast
    const SScpSkill* mCurSkillScheme = nullptr;
    SkillType mCurSkillType = SkillType::Attack;
    std::vector<Obj*> mTargetList;
    std::array<int32_t, SkillRunningData::Max> mRunningData{};
    std::shared_ptr<ISkillSlipHandler> mSkillSlipHandler;  // shared, since a buff may end before the cast
    std::shared_ptr<ISkillLoopHandler> mSkillLoopHandler;
    Vector4 mSkillDirData;  // as the input gave it

private:
    bool SkillStart(SkillType type);
    void UpdateRange(SkillType type);
    void FreshSkillIcon() const;
    bool CanKeepTarget(int32_t range) const;
    std::optional<KyVector2> FindAim(SkillType type, const SSkillRangeInfo& range);
    std::optional<KyVector2> AimAtGoal(int32_t range) const;

    Obj* m_Target = nullptr;  // the target that GetSkillUIDir keeps
    std::vector<Obj*> m_TargetList;
    std::array<uint8_t, SkillType::Max> m_nAnimIndex{};
};

// Where to aim a pass that travels for `time` seconds, so that it meets a moving receiver.
KyVector2 MeetingPoint(const Obj& passer, const Obj& receiver, int32_t time);

}  // namespace VoWorld
