#pragma once

#include <cstdint>
#include <deque>
#include <vector>

#include "match/lock_step/operations.h"

namespace VoWorld {

// What runs the ticks of a match.
class ILockStepUpdate {
public:
    virtual ~ILockStepUpdate() = default;
    virtual bool LSUpdate(uint32_t nDeltaTime) = 0;  // one tick; false once the match has ended
    virtual Dungeon& GetDungeon() = 0;
};

// Cuts real time into ticks, and ticks into server frames, the same ones however long the rendered frames are.
class TickClock {
public:
    // Takes the match client's lengths. The first tick begins a server frame.
    void Start();

    // Runs the ticks that are due. nextFrame plays the inputs of the next server frame; while it returns false, no
    // frame being there, the match stands still.
    template <class NextFrame>
    void Run(double seconds, ILockStepUpdate& match, NextFrame nextFrame) {
        Add(seconds);
        while (m_nUpdateTimePass >= CLIENT_FPS * int64_t{1000}) {
            if (m_nClientTimePass >= SERVER_FPS) {
                if (!nextFrame()) {
                    Cap();
                    return;
                }
                m_nClientTimePass = 0;
            }
            if (!match.LSUpdate(CLIENT_FPS)) return;
            m_nClientTimePass += CLIENT_FPS;
            m_nUpdateTimePass -= CLIENT_FPS * int64_t{1000};
        }
    }

    void Add(double seconds);
    void Cap();  // drops what goes beyond three ticks

    uint32_t SERVER_FPS = 64;  // milliseconds
    uint32_t CLIENT_FPS = 16;
    int64_t m_nUpdateTimePass = 0;   // microseconds that are still to be played
    uint32_t m_nClientTimePass = 0;  // milliseconds of the current server frame that are played
};

// Turns the battle server's frames into ticks. When frames pile up it plays faster, up to a limit.
class LockStepMgr {
public:
    static LockStepMgr& Instance();
    void Release();

    void SetNetUpdate(ILockStepUpdate* match);  // null: no network match is played
    void NetUpdate(bool bPause);                // once per rendered frame

    // Reads the inputs of a frame from a battle message. False when the message can't be read, which ends the link: a
    // match that has missed an input is another match.
    bool OnKeyFrame(uint32_t nFrameID, uint8_t nDataCount, PacketIn& packet, bool bCombatData);
    void AddNetServerFrame(LockStepServerFrame frame);
    bool GetNetServerFrame();
    void ClearServerFrame();
    void OnMatchEnd() { m_isBroken = false; }

    bool IsLSMaxScale() const { return mLSScale >= m_nLSMaxScale; }
    // How fast views and effects run. The rules don't know it.
    float EngineTimeScale() const { return mLocalScale * mTimeScale; }

    float mTimeScale = 1;   // bullet time
    float mLocalScale = 1;  // catching up, pause, speed of a replay
    int32_t mLSScale = 1;   // how much faster than life it catches up
    TickClock mClock;

private:
    LockStepServerFrame GetSF();

    std::deque<LockStepServerFrame> m_NetServerFrameList;
    std::vector<LockStepServerFrame> m_SFCache;  // played ones, for their room
    ILockStepUpdate* m_NetLSUpdate = nullptr;
    int32_t m_nLSMaxScale = 1;
    uint32_t m_nCurFrameID = 0;  // of the newest frame
    bool m_isBroken = false;     // the current match has missed an input
};

}  // namespace VoWorld
