#pragma once

#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "base/script_bridge.h"
#include "match/manager.h"
#include "match/resources.h"
#include "support/game_tables.h"
#include "support/net/fake_network.h"
#include "world/scene_view.h"

namespace VoWorld {

// Everything around a match, for a test: the tables, a network without sockets, and scripts, views and resources that
// write down what they are told and answer at once. Every match that runs meanwhile is checked for sense: see
// sense_watch.h.
//
//     MatchServices services;
//     services.Practice(VersusType::_1VS1);
//     services.Frame();
//     EXPECT_THAT(services.mCalls, Contains("CreateGoalie"));
class MatchServices : public ILuaHelper, public ISceneView, public IResources {
public:
    explicit MatchServices(const std::vector<std::string>& rows = {});
    ~MatchServices() override;

    // Makes a local match of user 100 against others with the same hero. It loads after StartLoad.
    Dungeon* Practice(VersusType nVersusType, uint32_t nSceneID = 1, uint32_t nHeroID = 1);
    static void StartLoad();
    static void Frame(double seconds = 0.016);  // one rendered frame; throws SenselessMatch
    // Runs frames until the match is in that status. Returns false when it never gets there.
    static bool Reaches(DungeonStatusID id);
    static void KickOff();      // loads the match and runs frames until play begins
    void HaltComputerHeroes();  // they stand still in each match that is made after this

    bool Has(const std::string& call) const;
    size_t Count(const std::string& call) const;

    std::vector<std::string> mCalls;                           // in order: the function, then its numbers and texts
    VoNet::FakeNetwork mNetwork;                               // no link is open at first
    std::map<std::string, ScriptValue, std::less<>> mAnswers;  // what the scripts' functions return
    std::function<void(std::string_view function)> mOnScript;  // what the scripts do when they are called
    std::function<void()> mOnView;                             // what the view does when it is called
    std::set<uint32_t> mUnknown;                               // resources that IsKnown denies
    std::set<uint32_t> mBroken;                                // resources that fail to load

    static inline std::function<void(double seconds)> mTurnFrame;  // if set, Frame runs this and not the update list

    ScriptValue CallLuaFunc(std::string_view funcName, std::span<const ScriptValue> args) override;
    void FreshUI(std::span<const ScriptValue> args) override;

    bool IsKnown(uint32_t nResID) const override { return !mUnknown.contains(nResID); }
    bool Load(uint32_t nResID) override;
    void LoadScene(uint32_t nResID) override;

    void CreateRole(Obj& obj, uint32_t camp, const SScpRole& scp, const SScpHeroSkin& skinScp, bool bFollow) override;
    void CreateBall(Obj& ball, float fRadius, uint32_t nResID) override;
    void CreateJokerBall(Obj& ball, float fRadius, uint32_t nResID, const SObjComBulletJokerBallInit& init) override;
    void CreateSimpleObj(Obj& obj, uint32_t nResID) override;
    void CreateBullet(Obj& obj, ObjComType comType, KyVector2 pos, KyVector2 dir,
                      const SObjComBulletInit& init) override;
    void Start(MatchWorld&) override { ViewCalled("View Start"); }
    void End() override { ViewCalled("View End"); }
    void Reset() override { ViewCalled("View Reset"); }
    void ResetWithId(uint32_t nID) override;
    void SetPosition(uint32_t nID, Vector3 position) override;
    std::optional<Vector3> GetPosition(uint32_t, bool) const override { return std::nullopt; }
    void SetVisible(uint32_t nID, bool bVisible) override;
    void ResetLook(uint32_t nID) override;
    void ResetCameraFX() override { ViewCalled("View ResetCameraFX"); }
    void ReleaseCameraFX() override { ViewCalled("View ReleaseCameraFX"); }
    void PlayAudioAtScenePoint(uint32_t, Vector3) override {}
    void SetAnimParameter(uint32_t, const std::string&, bool) override {}

private:
    void ViewCalled(const std::string& call);
    void Created(const Obj& obj, const std::string& call);
    static void TellShown(uint32_t nSrcID);

    GameTables m_tables;
};

}  // namespace VoWorld
