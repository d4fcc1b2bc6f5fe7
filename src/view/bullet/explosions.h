#pragma once

#include <cstdint>
#include <optional>

#include "view/bullet/bullet.h"

namespace VoView {

// An explosion whose model is the whole effect. It lasts for the mRealTime of the model's KyParticleMono; without one
// it logs an error and ends. What it hits only flashes.
class ObjViewComBulletAOE final : public ObjViewComBullet {
public:
    static constexpr ObjViewComType mType = ObjViewComType::BulletAOE;

    ObjViewComBulletAOE(ObjView& owner, const SObjViewComBulletInit& init);
    bool OnEventExecute(VoEventID, VoEventType nSrcType, uint32_t, const IEventContext* context) override;

private:
    bool InnerUpdate(float deltaTime) override { return !m_fTimeLeft || (*m_fTimeLeft -= deltaTime) > 0; }
    void OnModel();

    std::optional<float> m_fTimeLeft;  // once the model has come
};

struct SObjViewComBulletFollowAOEInit : SObjViewComBulletInit {
    uint32_t nFollowID = 0;
    uint32_t nExplodeResID = 0;
    uint32_t nExplodeAudioID = 0;
};

// A charge that rides on the view nFollowID, and ends if that goes. An OnHit that names the charge makes it explode.
class ObjViewComBulletFollowAOE : public ObjViewComBullet {
public:
    static constexpr ObjViewComType mType = ObjViewComType::BulletFollowAOE;

    ObjViewComBulletFollowAOE(ObjView& owner, const SObjViewComBulletFollowAOEInit& init);
    bool OnEventExecute(VoEventID, VoEventType nSrcType, uint32_t, const IEventContext* context) override;

private:
    bool InnerUpdate(float deltaTime) override;
    virtual std::optional<Vector3> SeatOn(uint32_t nID) const;
    virtual void ShowHit(uint32_t nTargetID) const { Execute(nTargetID); }

    const SObjViewComBulletFollowAOEInit m_charge;
};

// The same on a ball, with which it floats and hops. It shows no hits.
class ObjViewComBulletFollowBall final : public ObjViewComBulletFollowAOE {
public:
    static constexpr ObjViewComType mType = ObjViewComType::BulletFollowBall;

    using ObjViewComBulletFollowAOE::ObjViewComBulletFollowAOE;

private:
    std::optional<Vector3> SeatOn(uint32_t nID) const override { return BallPosition(nID); }
    void ShowHit(uint32_t /*nTargetID*/) const override {}
};

// The charge in a decoy ball. With ViewEnd it explodes, with the effect and the sound of a hit. What it hits only
// flashes.
class ObjViewComBulletJokerBall final : public ObjViewComBullet {
public:
    static constexpr ObjViewComType mType = ObjViewComType::JokerBall;

    ObjViewComBulletJokerBall(ObjView& owner, const SObjViewComBulletInit& init);
    bool OnEventExecute(VoEventID, VoEventType nSrcType, uint32_t, const IEventContext* context) override;

private:
    bool InnerUpdate(float /*deltaTime*/) override { return !m_bEnd; }

    bool m_bEnd = false;
};

}  // namespace VoView
