#pragma once

#include <cstddef>
#include <cstdint>
#include <optional>
#include <vector>

#include "base/game/skill_types.h"
#include "base/math/vector.h"
#include "scheme/play/skill_ranges.h"
#include "world/match_world.h"

namespace VoWorld {

// The player at this client: who he is, what he does in the match, and whom his camera follows.
//
// The controls on the screen call it, and it turns their calls into inputs. An input reaches his hero in a frame of the
// match: by way of the battle server, or directly in a local match. Inputs are silently refused while he has no hero or
// may only watch.
class PlayerControl {
public:
    static PlayerControl& Instance();

    // Called before each match. With bCanControl false the player only watches.
    void SetLocalUserID(uint32_t nUserID, bool bCanControl, bool bGuide, bool bGuideDungeon);
    void SetCameraFollowInfo(size_t nIndex, std::vector<uint32_t> ids);
    void SetCombatGetBox(uint32_t nScore, uint32_t nItemID);
    void Update(double nDeltaTime);         // once per rendered frame of a network match, in seconds
    void Release(const LocalPlayer& last);  // called when the match ends

    // dir is the direction of the stick as the player sees the pitch, of length 1. False when the input was refused, or
    // is held back until the next interval.
    bool Move(const Vector3& dir);
    void StopMove();
    // data is the aim in world units: x and z are a direction of length 1, and y is the distance. nTime is for how many
    // seconds the button was held.
    bool Skill(SkillType nType, const Vector3& data, float nTime);
    void StopSkill(SkillType nType);
    void BroadcastCombatEmoji(uint32_t EmojiID) const;
    void BroadcastCombatInstruct(uint32_t nCombatInstructID) const;
    void SwitchCamera();  // to the next player

    // The local player of the current match. Between matches it keeps his last id, camp and team, but no hero.
    LocalPlayer& mLocal();
    const LocalPlayer& mLocal() const;
    const Obj* mControlled() const;  // his hero, or the dog that he steers; null: none

    bool IsLocalDungeon() const;  // played on this client alone
    bool IsMasterView() const;    // true when he is on the home team, which plays from the left
    int32_t mDir() const { return IsMasterView() ? 1 : -1; }
    KyVector2 mRoleDir() const;
    Vector3 mDefaultDir() const { return G::JV2V(mRoleDir()); }
    Vector3 mLocalPosition() const { return ShownPosition(false); }
    uint32_t mRadius() const;
    bool IsDeath() const;
    bool HoldBoll() const;
    bool IsEnergyFull() const;
    bool GetAITrust() const;
    int32_t GetMaxHP(uint32_t nPlayerID) const;
    bool IsSameCampWithLocal(uint32_t nCamp) const { return mLocal().IsSameCampWithLocal(nCamp); }

    bool IsCooldDown(SkillType nType) const;            // true when it can be cast
    int32_t HoldBollSkillState(SkillType nType) const;  // for its button: 1 on, 0 no ball, -1 no energy
    bool CheckeSkillFlag(SkillType type) const;         // true when it is forbidden
    bool SkillConditionCheck(SkillType nType) const;    // when false, the scripts show the reason
    bool IsPressSkill(SkillType nType) const;           // true when it lasts while the button is held
    bool IsUseingSkill(SkillType nType) const;
    const SSkillRangeInfo* GetSkillRangeInfo(SkillType type) const;
    // The aim that the skill would choose by itself, in logic units: x and z are a direction of length 1000, and y is
    // the distance. Divide it by G::UNIT before passing it to Skill.
    Vector3 GetSkillDir(SkillType skillType, bool bStart) const;
    // Spreads a direction sideways by chance. Both dir and the result are of length 1.
    Vector3 GetRandomSectorSkillDir(SkillType skillType, const Vector3& dir) const;
    bool CheckHaveTeammate(SkillType skillType, const Vector3& dir) const;  // tutorial only: is a mate that way?

    uint32_t mLocalID = 0;
    bool m_bCanControl = false;
    bool m_bGuide = false;         // the tutorial
    bool m_bGuideDungeon = false;  // the practice match after it
    bool bShowRoleLine = true;     // whether lines are drawn from his hero to the others

    std::vector<uint32_t> m_nUserIDList;  // the players whom the camera may follow
    size_t m_nCurIndex = 0;
    uint32_t nCameraFollowID = 0;
    // False while the viewer of a replay follows another player than the one who recorded it.
    bool FollowsLocal() const { return nCameraFollowID == mLocalID; }

private:
    const Obj* Hero() const { return mLocal().mControlObj; }
    const Obj* Commanded() const { return m_bCanControl ? Hero() : nullptr; }
    const SScpSkill* SkillOf(SkillType nType) const;
    Vector3 ShownPosition(bool bOfModel) const;
    void Broadcast(BroadcastOptionType nType, uint32_t nData1) const;

    LocalPlayer m_lastLocal;

    // A network match sends at most one move per fSendMoveInterval. The latest one that had to wait is kept in
    // m_MoveDir.
    bool m_bCanMove = true;
    double m_fMovePassTime = 0;
    std::optional<Vector3> m_MoveDir;
};

}  // namespace VoWorld
