#pragma once

#include "world/buff/buff.h"

namespace VoWorld {

struct SBuffSpeedInit : BuffParam {
    bool Init(const Dictionary& Params) override;

    int32_t nSpeedModify = 0;
};

// Adds "speed" percent to its owner's speed while it lasts. A negative number slows him, but never below the client
// setting nMoveSpeedMin. The key is required.
class BuffSpeed final : public BuffWith<SBuffSpeedInit> {
    bool Start() override;
    void AddTo(StateDigest&) const override {}
};

struct SBuffSpeedComplexInit : BuffParam {
    bool Init(const Dictionary& Params) override;

    int32_t nTimeIncrease = 0;
    int32_t nSpeedIncrease = 0;
    int32_t nTimeDecrease = 0;
    int32_t nSpeedDecrease = 0;
};

// A sprint and the tiredness after it. It adds "speedinc" percent to its owner's speed for "timeinc" milliseconds, and
// then "speeddisc" percent, usually a negative number, for "timedisc" milliseconds. All four keys are required. The
// row's timing is not used, and of its effects, sounds and glow only the start effect is shown.
class BuffSpeedComplex final : public BuffWith<SBuffSpeedComplexInit> {
public:
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_nStatus, m_nTimePass); }

private:
    // Each change of speed takes a tick of its own, which doesn't count toward its time.
    enum class BSCStatus : uint8_t { None, Increase, IncreaseTime, Decrease, DecreaseTime };

    bool Init() override { return true; }
    bool OnUpdate(uint32_t nDeltaTime) override;
    void ChangeSpeed(int32_t nPercent, BSCStatus next);
    void Wait(uint32_t nDeltaTime, int32_t nLength, BSCStatus next);

    BSCStatus m_nStatus = BSCStatus::Increase;
    uint32_t m_nTimePass = 0;
};

struct SBuffPropPercentInit : BuffParam {
    bool Init(const Dictionary& Params) override;

    ObjPropID nPropID = ObjPropID::MaxHP;
    int32_t nPropPercent = 0;
    bool bReset = false;
};

// Adds "percent" percent to the property "prop" (an ObjPropID) at its start and again at each execution, so a row that
// acts once adds it twice. With "reset" all of it is taken back at the end; otherwise it stays until the owner dies or
// play restarts. On HP it heals that share of MaxHP, scaled by BeCurePercent; that is never taken back, and a share of
// 0 or less does nothing. Only "reset" may be missing.
class BuffPropPercent final : public BuffWith<SBuffPropPercentInit> {
    bool Start() override;
    void OnExecute(uint32_t /*nDeltaTime*/) override { Apply(); }
    void Apply();
    void AddTo(StateDigest&) const override {}
};

struct SBuffChangePropInit : BuffParam {
    bool Init(const Dictionary& Params) override;

    ObjPropID nPropID = ObjPropID::MaxHP;
    int32_t nValue = 0;
    bool bReset = false;
};

// Adds "value" to the property "propID" (an ObjPropID) at its start and again at each execution, so a row that acts
// once adds it twice. With "reset" all of it is taken back at the end. On HP a positive value heals and a negative one
// is damage for which the buff's creator gets no credit; neither is taken back. All three keys are required.
class BuffChangeProp final : public BuffWith<SBuffChangePropInit> {
    bool Start() override;
    void OnExecute(uint32_t /*nDeltaTime*/) override { Apply(); }
    void Apply();
    void AddTo(StateDigest&) const override {}
};

struct SBuffShootSpeedInit : BuffParam {
    bool Init(const Dictionary& Params) override;

    int32_t nSpeed = 0;
    int32_t nForce = 0;
};

// Adds "speed" to its owner's ShootSpeed and "force" to his ShootForce while it lasts. A faster shot also goes further.
// Both keys are required.
class BuffShootSpeed final : public BuffWith<SBuffShootSpeedInit> {
    bool Start() override;
    void AddTo(StateDigest&) const override {}
};

}  // namespace VoWorld
