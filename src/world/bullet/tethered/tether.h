#pragma once

#include <cstdint>

#include "world/bullet/bullet.h"
#include "world/object/holdings.h"
#include "world/skill/service.h"

namespace VoWorld {

// The base of bullets that hold their caster's cast open while they work, and that catch a hero or a ball. Such a
// bullet is the cast's loop handler, so the skill needs a loop step after the step that fires it: "6;17". If the cast
// has a handler already, it doesn't wait for the bullet. A hook flies all the same, and any other bullet ends at once.
// What it has caught is let go however it ends.
class ObjComTetheredBullet : public Extends<ObjComBullet>, public ISkillLoopHandler {
public:
    bool Create(const SObjComBulletInit& init);
    void OnDelete() override;
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_CaptureObj, m_held); }

    void OnLoopStart(ObjComSkill& /*skill*/, const SkillInput& /*input*/) override {}
    void OnLoopEnd(ObjComSkill& /*skill*/, const SkillInput& /*input*/) override { OnCastEnd(); }
    void OnLoopStop(ObjComSkill& /*skill*/) final { OnCastEnd(); }
    void OnLoopInterrupt(ObjComSkill& /*skill*/) final { OnCastEnd(); }

protected:
    // Ends the bullet unless it is the loop handler of a cast that still runs. Only the hook, which moves by itself,
    // flies on without one.
    bool InnerUpdate(uint32_t nDeltaTime) override;
    virtual void OnCastEnd();  // ends the bullet and lets its catch go

    // A caught hero can neither move nor cast. A caught ball leaves its holder, rides on the bullet and can't be taken.
    void Capture(Obj& target);
    // Lets the catch go, if there is one. With bEnd a ball is left lying idle.
    void ClearCaptureObjFlag(bool bEnd);

    Obj* m_CaptureObj = nullptr;

private:
    Holdings m_held;
};

}  // namespace VoWorld
