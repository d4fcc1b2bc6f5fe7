#include "world/object/bullet_time.h"

#include <algorithm>

#include "base/events/view_commands.h"
#include "world/match_world.h"
#include "world/object/registry.h"

namespace VoWorld {

namespace {

void ShowBulletTime(const Obj& owner, bool bStart, int32_t nTimeScale) {
    ObjCommandBulletTime command;
    command.bStart = bStart;
    command.nTimeScale = nTimeScale;
    owner.FireView(VoEventType::BulletTime, command, true);
}

}  // namespace

// An object whose creator is slowed starts slowed too.
bool ObjComBulletTime::Create() {
    if (mOwner->mCreateID == 0) return true;
    const Obj* creator = Objects().Get(mOwner->mCreateID);
    const auto* theirs = creator ? creator->GetCom<ObjComBulletTime>() : nullptr;
    if (theirs && theirs->m_bBulletTime) EnterBulletTime(theirs->m_nTimeScale);
    return true;
}

void ObjComBulletTime::Reset() {
    m_bBulletTime = false;
    m_nBulletCount = 0;
}

void ObjComBulletTime::EnterBulletTime(int32_t nTimeScale) {
    m_nTimeScale = std::max(nTimeScale, 1);
    ++m_nBulletCount;
    m_bBulletTime = true;
    ShowBulletTime(*mOwner, true, m_nTimeScale);
}

void ObjComBulletTime::ExitBulletTime() {
    // An object may be told to leave a slow-down that it never entered, or that Reset has ended already.
    m_nBulletCount = std::max(m_nBulletCount - 1, 0);
    if (m_nBulletCount > 0) return;
    m_bBulletTime = false;
    ShowBulletTime(*mOwner, false, m_nTimeScale);
}

}  // namespace VoWorld
