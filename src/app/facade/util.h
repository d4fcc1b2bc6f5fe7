#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "base/events/event.h"
#include "base/game/skill_types.h"
#include "base/math/vector.h"
#include "engine/types.h"
#include "net/clients/login.h"

namespace VoBase {
struct KyFileType;
struct SMatchHero;
}  // namespace VoBase

namespace VoScheme {
struct SScpGameSceneNode;
}

namespace VoWorld {
enum class DungeonStatusID : int32_t;
struct CombatRecord;
struct PlayerCombatInfos;
struct SCombatVideo;
struct SFollowObjInfo;
}  // namespace VoWorld

namespace VoEngine {
class Animator;
class Camera;
class Canvas;
class Image;
class InputField;
class Slider;
}  // namespace VoEngine

namespace VoUI {
class UIRostrum;
}

namespace VoApp {

using namespace VoBase;

struct CustomDungeon;

// The scripts' way to most of the client. It keeps nothing itself: nearly every member forwards to one service, whose
// header explains it. A member that needs a module, a match, a result or a component throws when that is missing,
// unless its comment names another answer.
class Util {
public:
    using Player = std::shared_ptr<SMatchHero>;
    using PlayerResult = std::shared_ptr<const VoWorld::PlayerCombatInfos>;
    using Video = std::shared_ptr<VoWorld::SCombatVideo>;
    using VideoID = std::optional<std::string>;  // 64 bits in decimal; none counts as 0
    using SceneObject = VoEngine::SceneObject;

    using SortUInt = std::function<int32_t(uint32_t, uint32_t)>;  // below 0: the first goes before the second
    using InputEvent = std::function<void(const std::string&)>;
    using FloatDelegate = std::function<void(float)>;

    // ---- The login and the links (util_online.cpp)

    static void Connect2Agent(const std::string& ip, int32_t port);
    static void Connect2Game(const std::string& szIP, int32_t nPort);
    static void Login3rd(int32_t nLoginType, uint32_t nWorldID, const std::string& username,
                         const std::string& password);
    static void OnLoginDone(uint32_t nUserID, const std::string& szNickname);
    static void OnLogout();  // closes all links, then cleans all modules
    static void OnReconnect();
    static void StartNoticeCoroutine(const std::string& urlNotice);
    static std::vector<VoNet::SNoticeInfo> GetNoticeList();
    static bool ShowNotice();
    static void OnRequestServerListXML(const std::string& url);
    static std::vector<VoScheme::SAgentIP> nServerAddress();
    static void WeChatBinding(const std::string& url);
    static void WeChatSendTime(const std::string& url);

    static uint32_t mCurBattleServerTime();  // both in seconds
    static uint32_t mCurGameServerTime();
    static int32_t GetNetRtt(bool bCombat);  // milliseconds
    static bool mIsLockStepMaxScale();
    static bool mIsCatchingUp();

    // ---- The way into an online match, and its players (util_online.cpp)

    static std::string mClientPublicKey();
    static void SetMatchHeroList(std::vector<Player> list);
    static void SetMatchLS(uint32_t nFrameLength, uint32_t nTickLength, bool bTcp);
    static void OnMatchSuccess(const std::string& nKey, const std::string& szLoginKey, const std::string& ip,
                               uint16_t nPort);
    static void UpdateMatchHero(uint32_t nUserID, const std::vector<uint32_t>& HeroInfo);
    static void SetMatchPlayerReady(uint32_t nUserID);
    static void BroadcastFace(uint32_t faceID);
    static void GetPraiseList();
    static std::vector<Player> GetAllMatchPlayer();
    static int32_t GetMatchPlayerCount();
    static Player GetMatchPlayerWithIndex(int32_t index);  // from 0
    static Player GetMatchPlayer(uint32_t id);             // null for a user who isn't in the match
    static Player GetSelfMatchPlayer();
    // The logged-in user's camp, with him. Nothing if he isn't in the match or has no camp.
    static std::optional<std::vector<Player>> GetMyGroupMatchPlayers();

    // ---- The voice chat of a match (util_online.cpp). Without the platform's SDK these do nothing.

    static void OnJoinChannelSingleMode(bool bJoin);  // each team has a channel of its own
    static void OpenSpeakerMute(bool bOpen);
    static void OpenMicrophoneMute(bool bOpen);

    // ---- Recorded matches (util_online.cpp)

    static void GetCombatRecordList();
    static std::vector<Video> GetCombatVideoAry();
    static bool IsCombatRecordFileExist(const VideoID& nDungeonID);
    static void PushCombatDatas(const VideoID& nDungeonID);  // downloads it
    static void PlayCombatRecord(const VideoID& nDungeonID);
    static int32_t PublicVideosCount();
    static Video GetPublicCombatVideoWithIndex(int32_t nIndex);  // from 0; null outside the list
    static void GetPublicVideoList();
    static void GetPublicVideoDatas(const VideoID& nDungeonID);
    static void PushPublicVideoLik(const VideoID& nDungeonID);
    static void WatchTV(const VideoID& nDungeonID);

    // ---- Making and ending matches (util_match.cpp)

    static void CreateDungeon(uint8_t nPlayModel, uint8_t nVersusType, uint32_t nGamePlayID, uint32_t nSceneID,
                              uint64_t nSeed);
    static void CreateGuideDungeon();       // the tutorial
    static void CreateGuideLocalDungeon();  // the practice match after it
    static void CreateLocalDungeonWithHero(uint32_t nHeroID, uint32_t nHeadID, uint32_t nPlayModel,
                                           uint32_t nVersusType, const std::optional<std::vector<uint32_t>>& nProp,
                                           const std::optional<std::vector<uint32_t>>& nChips, bool bClone,
                                           const VoScheme::SScpGameSceneNode* sceneNode);
    // Leaves out empty slots. Afterwards it calls the script function "OnCreateLocalDungeon", even if the match was
    // refused.
    static void CreateLocalDungeon(const CustomDungeon& customDungeon);
    static void SetAllPlayerReady();
    static void DungeonRelease();
    static void ExitReplay();
    static void SetReplayPlaySpeed(int32_t nSpeed);  // does nothing outside a replay
    static void SetDungeonGuideInfo(int32_t nIndex);
    static void ResetDungeonGuideInfo();
    static void AddGuideBuff(const std::string& szParam);
    static void DungeonGuidePause(bool bPause);
    static void AddGuideSceneStaticObjects(uint32_t nID);

    // ---- The running match (util_match.cpp)

    // Without a match, or without that object, these answer 0 or false.
    static bool IsInDungeon();
    static VoWorld::DungeonStatusID GetDungeonStatusID();
    static uint32_t GetDungeonSceneID();
    static uint32_t GetDungeonGamePlayID();
    static uint32_t GetDungeonTickCount();  // stands still while no frames come
    static int32_t GetScpSceneWinScore();
    static bool IsEnemy(uint32_t playID);  // of the local player
    static uint32_t GetObjCamp(uint32_t nObjID);
    // These four ask the views. A position is zero if there is no such view or model.
    static Vector3 GetObjViewPos(uint32_t id);  // of the model
    static Vector3 GetBallPos(uint32_t ballID);
    static bool IsLocalClient(uint32_t id);
    static std::optional<std::vector<uint32_t>> GetAllBallIDs();  // nothing between matches
    static bool SkillIsCooldDown(SkillType nType);                // true when it can be cast
    static int32_t GetMaxHPWithPlayID(uint32_t nPlayID);

    static int32_t GerCurDungeonTime();  // how long a match may last; -1 without one
    static std::vector<VoWorld::SFollowObjInfo> GetFollowObjList();

    // ---- The result of the last match (util_match.cpp)

    static std::shared_ptr<VoWorld::CombatRecord> GetCurCombatInfos();  // null until it is decided
    static uint32_t GetMVPPlayerID();
    static PlayerResult GetCombatMVPPlayer();
    static PlayerResult GetPraisePlyerWithIndex(int32_t index);  // null if nobody has won that title
    static bool GetCurCombatLocalWin();
    static int32_t GetCurCombatSelfScore();
    static int32_t GetCurCombatEnemyScore();
    static uint32_t GetCombatUseTime();  // milliseconds

    // ---- Events on the client's bus (util_match.cpp)

    static void FireExecute(VoEventID nID, VoEventType nType, uint32_t nSrcID);
    // Takes any numbers, so that scripts can have events of their own.
    static void FireEvent(uint16_t nEventID, uint8_t nSrcType, uint32_t nSrcID,
                          std::shared_ptr<const IEventContext> context, bool bFireAll);
    static void ShowWaypoint(bool bShow, int32_t nUserID);  // a negative id names nobody
    static void BroadcastCombatEmojiWithAI(uint32_t userID, uint32_t emojiID);

    // ---- Stored settings (util_device.cpp)

    static bool FXQualityGood();  // also copies the stored choice to GlobalConfig
    static void SetFXQualityGood(bool value);
    static void SetGameFrameRate();  // 30 a second, or 60 if the stored "GameFrameRate" is above 0
    // Starts the main camera's performance test. Without one, (Scp, PerformanceTestDone) is fired at once.
    static void OnPerformanceTest(bool bSet);
    static void SavaData(const std::string& key, const std::string& value);
    static std::string GetData(const std::string& key);  // empty for an unknown key
    static bool mIsMainUI();
    static void SetIsMainUI(bool value);
    static void ChangerFollowModel(bool bfollow);
    static bool IsFollowPlayer();

    // ---- Sound (util_audio.cpp)

    static float GetMusiceAudioVolume();
    static void SetMusiceAudioVolume(float volume);
    static float GetSoundAudioVolume();
    static void SetSoundAudioVolume(float volume);
    static bool GetMusiceEnabled();
    static bool GetSoundEnabled();
    static void SetMusiceEnabled(int32_t value);
    static void SetSoundEnabled(int32_t value);
    static bool IsCurReconnection();
    static void SetCurReconnection(bool value);
    static void AudioClean();
    static void PlayUIAudio(uint32_t id);
    static void PlayUIAudioWithID(uint32_t id) { PlayUIAudio(id); }
    static void UIAudioClear();
    static void TipsAudioPlay(uint32_t id);
    static void TipsAduioClear();
    static void BGMAudioPlay(uint32_t id);
    static void BGMFadeIn(uint32_t id, float time);
    static void BGMFadeOut(float time);
    static void SetBGMPitch(float value);
    static void BGMAuidoPlayClear();
    static uint32_t ScenePlay(uint32_t id, const Vector3& pos, const Quaternion& qua, bool autoFree);
    static void SceneRelease();
    static void PlayerGuideAudio(uint32_t audioID, bool bPlay);
    static void GuideClean() { AudioClean(); }

    // ---- Files in the persistent folder (util_device.cpp). A mark or a name is a plain file name, never a path.

    static void SavaFile(const std::string& fileContent, const KyFileType& fileType, const std::string& fileMark);
    static std::optional<std::string> LoadFile(const KyFileType& fileType, const std::string& fileMark);
    static std::string GetTmpFielPath();
    static std::vector<std::string> GetLSFrameFiles(const std::string& fileSuffix);  // a pattern with * and ?
    static bool DeleteLSFrameFiles(const std::string& fileName);  // true if there is no such file afterwards
    static std::vector<std::string> GetLogFileText();             // the log's lines, with the colour tags of a Text

    // ---- The device (util_device.cpp)

    static void CopyTextToClipboard(const std::string& text);
    static void OpenPushNotification();
    static void OpenURL(const std::string& url);  // http and https only
    static void ApplicationOpenURL(const std::string& url) { OpenURL(url); }
    static float GetBatteryLevel();
    static int32_t GetBatteryStatus();                 // 1 while it charges, otherwise -1
    static int32_t GetNetWoker();                      // 1: no network, 2: a local one, 3: mobile data
    static bool InputKeyDone(const std::string& key);  // the key of that name went down in this frame
    static bool IsNeedBroadcast(uint32_t nItemID);

    // ---- Resources and their version (util_device.cpp)

    static void LoadRes(uint32_t nResID);  // starts to load a bundle of shaders
    static void LoadScene(uint32_t nResID);
    static bool CheckVersion(uint32_t nVersion);  // true for the version that runs
    static void CleanVersion();

    // ---- Texts and lists (util_text.cpp)

    static std::string GetMd5Lower(const std::string& str);
    static std::string StrReplace(const std::string& txt, const std::string& find,
                                  const std::optional<std::string>& replace);
    // -1, 0 or 1, as CompareWords orders them. 0 if either text is missing.
    static int32_t StringCompare(const std::optional<std::string>& sz1, const std::optional<std::string>& sz2);
    static bool IsNatural_Number(const std::string& str);  // one or more ASCII letters and digits
    static void SortUintAry(std::vector<uint32_t>& ary, const SortUInt& sort);

    // ---- Screens and effects (util_screen.cpp)

    // Both keep the sprite's aspect, and do nothing without an image or a sprite.
    static void SetImageWidth(VoEngine::Image* img, float width);
    static void SetImageHeight(VoEngine::Image* img, float height);
    // Both find the point of ts's parent that lies over a point of the world. If there is none, the first leaves ts
    // where it is and the second returns zero.
    static void SetUIPointWithWordPos(SceneObject& ts, const Vector3& worldPos, const VoEngine::Canvas& canvas);
    static Vector2 WorldPos2UIPos(const SceneObject& ts, const Vector3& worldPos, const VoEngine::Canvas& canvas);
    static VoEngine::Camera* GetCanvasWorldCamera(const VoEngine::Canvas& c);
    static Vector2 GetScreenSize();
    static void SetGameObjectVertical(SceneObject& go, float v);             // sets its height
    static void OnSetCanvasBounds(SceneObject* canvas, SceneObject& panel);  // only the first call for a panel counts
    static void SetKyContentSizeFitter(SceneObject* go, float x, float y);   // sets its Spacing, if it has one
    static void SetCanvasGroupAlpha(SceneObject& ts, float alpha);           // at 0 touches pass through

    static void ListenInputFieldValueChanged(VoEngine::InputField& field, InputEvent a);
    static void ListenInputFieldEndEdit(VoEngine::InputField& field, InputEvent a);
    static void ListenSliderValueChanged(VoEngine::Slider& slider, FloatDelegate a);
    static void PlayAnimation(VoEngine::Animator& animator, const std::string& aniName);
    static void ReplayPanelAnimation(SceneObject& target);  // logs an error if it has none
    static VoUI::UIRostrum& AddRostrumMono(SceneObject& ts);

    // A graphic that is no longer grey has the plain material, whatever it had before.
    static void GrapicGray(SceneObject& g, bool gray);
    static void UIGroupGray(SceneObject& root, bool gray);  // inactive graphics too
    // Fades the screen to black and back, and calls the callback in between if there is one.
    static void BlackScreenEffect(std::function<void()> callback);

    static void SetOutlineColor(const SceneObject& c, const Color& color);
    // Gives the corners of areaRoot to the shared materials of the renderers on fxRoot and below, as "_Area".
    static void SetFxCut(SceneObject& fxRoot, const SceneObject& areaRoot);
    static void ShowDebugLog(bool bShow);  // with the lines that the log has now
    static void SetMeshImage(const SceneObject& ts, bool bEnable);
    // Stores where ts is, for the FxGoldFly on go to fly to while it has no target object.
    static void SetFxMoveTarget(const SceneObject& go, const SceneObject& ts);
    // These three take paths among the built-in resources.
    static SceneObject& ResourceLoadObj(const std::string& path);
    static void SetCptvLevelMaterial(SceneObject& ts, const std::string& path);  // does nothing if it is no material
    static void SetObjMaterialTexture(SceneObject& ts, const std::string& loadPath);  // below "ddab/ui_fx/HeroDrink/"
};

}  // namespace VoApp
