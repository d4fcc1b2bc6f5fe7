#pragma once

#include <cstdint>
#include <deque>
#include <vector>

#include "base/game/frame_lengths.h"
#include "match/lock_step/operations.h"

namespace VoWorld {

// What runs the ticks of a match.
class ILockStepUpdate {
public:
    virtual ~ILockStepUpdate() = default;
    virtual bool LSUpdate(uint32_t nDeltaTime) = 0;  // one tick; false once the match has ended
    virtual Dungeon& GetDungeon() = 0;
};

// Turns real time into ticks, and says at which tick the next server frame begins. The ticks are the same however long
// the rendered frames are.
class TickClock {
public:
    // Takes the lengths of frame and tick from ClientMatch. The first tick begins a server frame.
    void Start();

    // Runs the ticks that are due. nextFrame executes the inputs of the next server frame. It returns false when no
    // frame has arrived, and the match then stands still.
    template <class NextFrame>
    void Run(double seconds, ILockStepUpdate& match, NextFrame nextFrame) {
        Add(seconds);
        while (m_nUpdateTimePass >= mTickLength * int64_t{1000}) {
            if (m_nClientTimePass >= mFrameLength) {
                if (!nextFrame()) {
                    Cap();
                    return;
                }
                m_nClientTimePass = 0;
            }
            if (!match.LSUpdate(mTickLength)) return;
            m_nClientTimePass += mTickLength;
            m_nUpdateTimePass -= mTickLength * int64_t{1000};
        }
    }

    void Add(double seconds);
    void Cap();  // keeps at most three ticks of unplayed time

    uint32_t mFrameLength = FRAME_LENGTH;
    uint32_t mTickLength = TICK_LENGTH;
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
    // Sets how fast a match without a server and its views run in this frame, and returns the seconds that it plays.
    // While the player has hidden the client, both wait for him.
    double SetPace(int32_t nSpeed);

    // Reads the inputs of a frame from a battle message. Returns false, and drops the frame, when one can't be read.
    bool OnKeyFrame(uint32_t nFrameID, uint8_t nDataCount, PacketIn& packet, bool bCombatData);
    void AddNetServerFrame(LockStepServerFrame frame);
    bool ExecuteNextFrame();
    void ClearServerFrame();

    // Only an online match catches up.
    bool IsLSMaxScale() const { return m_NetLSUpdate && mLSScale >= m_nLSMaxScale; }
    // True while the match races through what its player has missed because he rejoined it or was away, until it plays
    // live again. The short rushes on a link that stutters don't count.
    bool IsCatchingUp() const { return m_NetLSUpdate && m_isCatchingUp; }
    // How fast views and effects run. The rules never read it.
    float EngineTimeScale() const { return mLocalScale * mTimeScale; }

    float mTimeScale = 1;   // the factor of bullet time
    float mLocalScale = 1;  // the factor of catching up, a pause or a replay's speed
    int32_t mLSScale = 1;   // how much faster than life it catches up
    TickClock mClock;

private:
    LockStepServerFrame GetSF();

    std::deque<LockStepServerFrame> m_NetServerFrameList;
    std::vector<LockStepServerFrame> m_SFCache;  // frames already played, kept to reuse their memory
    ILockStepUpdate* m_NetLSUpdate = nullptr;
    int32_t m_nLSMaxScale = 1;
    uint32_t m_nCurFrameID = 0;  // the id of the newest frame
    bool m_isNewestLive = true;  // that frame came as it was played, and not in a block after rejoining
    bool m_isCatchingUp = false;
};

}  // namespace VoWorld
