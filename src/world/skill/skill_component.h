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
#include "scheme/play/skill_blocks.h"
#include "scheme/play/skill_ranges.h"
#include "world/object/obj.h"
#include "world/skill/aim.h"
#include "world/skill/cooldown.h"

namespace VoWorld {

class ISkillLoopHandler;
class ISkillSlipHandler;

struct SObjComSkillInit {
    std::vector<uint32_t> nSkillIDs;
    uint32_t nShootDoorID = 0;
};

// What belongs to one cast. The next one starts with a new SkillCast.
struct SkillCast {
    void AddTo(StateDigest& state) const;

    const SScpSkill* mScp = nullptr;
    SkillType mType = SkillType::Attack;
    bool mIsFromStealth = false;                           // he was in stealth when he cast, which ends it
    std::vector<Obj*> mTargetList;                         // whom its last search found
    size_t mStep = 0;                                      // the step that runs, in mScp->mOrderList
    SkillComType mStartedType = SkillComType::Base;        // the kind of step that was started last
    uint32_t mChannelTime = 0;                             // milliseconds channelled
    bool mIsChannelDone = false;                           // the whole channel has passed
    int32_t mSlipLength = 0;                               // how far the dash has come
    int32_t mChargePower = 0;                              // 0 to 1000
    bool mIsAskedToEnd = false;                            // by RaiseLoop
    std::shared_ptr<ISkillSlipHandler> mSkillSlipHandler;  // shared, since a buff may end before the cast
    std::shared_ptr<ISkillLoopHandler> mSkillLoopHandler;
    std::optional<SSkillRangeInfo> mKeptRange;  // the range of its skill, once another has taken the skill's place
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
    bool AdvanceChannel(uint32_t nTimePass);  // true once the whole time is channelled
    bool FinishStep();                        // goes on to the next step; true when there is none
    uint8_t NextAnimIndex(SkillType nType, uint8_t nMaxCount);
    // A cast keeps its first handler of each sort. These log a second one and return false, and it is never called.
    bool SetSlipHandler(std::shared_ptr<ISkillSlipHandler> handler);
    bool SetLoopHandler(std::shared_ptr<ISkillLoopHandler> handler);
    // Makes a loop step end with its next tick, and has the view told when the cast ends.
    void RaiseLoop() { mCast.mIsAskedToEnd = true; }
    bool mCanMove() const;
    SSkillRangeInfo mCurRangeInfo() const;    // the cast's range; buffs change it until the cast's skill is replaced
    void FireDirection(KyVector2 dir) const;  // turns the caster's view toward dir
    void FireTargets(std::span<Obj* const> targets) const;  // tells the caster's view whom the cast is aimed at

    void ResetSkillCount(SkillType type) { mCooldown.ResetSkillCount(type); }
    void ReduceCD(SkillType nType, uint32_t nTime);
    // Whether the skill's own conditions hold. If not, msgKey tells the player why.
    bool SkillConditionCheck(SkillType type, std::string& msgKey) const;

    // The aim that the skill would choose by itself. It keeps its target from call to call while that lives and is in
    // range; bStart makes it choose anew.
    SkillAim GetSkillUIDir(SkillType type, bool bStart);
    // Turns an aim sideways by chance. Pass bUI outside a tick, so that the match's random numbers aren't touched.
    Vector3 GetRandomSectorSkillDir(SkillType skillType, const Vector3& skillDir, bool bUI) const;
    void AddTo(StateDigest& state) const override;

    std::array<const SScpSkill*, SkillType::Max> mScps{};  // the skills that he has now; null: none
    std::array<uint32_t, SkillType::Max> mSkillIDs{};      // his own skills, without replacements
    uint32_t nShootDoorID = 0;                             // the skill that replaces the pass in a shot at goal
    SkillCooldown mCooldown{*this};

    SkillCast mCast;  // the one that runs, or else the last one

    // What a new cast doesn't clear
    SkillAim mInputAim;               // of the player's last input; all zeros once he has released a skill's button
    uint8_t mCurAnimIndex = 0;        // the animation of the last cast, which says where its bullets leave the body
    int32_t mSlipMaxLength = 0;       // how far a dash goes at most
    int32_t mMoveLength = 0;          // moved since a bullet last turned it into damage
    uint32_t mElectricityWallID = 0;  // the wall that stands

private:
    bool SkillStart(const SScpSkill* scp, SkillType type);
    void UpdateRange(SkillType type);
    void FreshSkillIcon() const;
    bool CanKeepTarget(int32_t range) const;
    std::optional<KyVector2> FindAim(SkillType type, const SSkillRangeInfo& range);
    std::optional<KyVector2> AimAtGoal(int32_t range) const;

    Obj* m_Target = nullptr;  // the target that GetSkillUIDir keeps
    std::vector<Obj*> m_TargetList;
    std::array<uint8_t, SkillType::Max> m_nAnimIndex{};  // the animation of the next cast
    uint32_t m_nEnergyTime = 0;                          // milliseconds since energy was gained
};

// Where to aim a pass that travels for `time` seconds, so that it meets a moving receiver.
KyVector2 MeetingPoint(const Obj& passer, const Obj& receiver, int32_t time);

}  // namespace VoWorld
