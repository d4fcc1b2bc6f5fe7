#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/game/players.h"
#include "match/dungeon.h"

namespace VoWorld {

class IResources;

struct SLocalHero {
    uint32_t nHeroID = 0;
    uint32_t nHeadID = 0;
    std::vector<uint32_t> nProp;  // HeroInfo from HeroPubProp::Exp on; may be empty
    std::vector<uint32_t> nChipIDs;
};

// Makes matches and ends them. There is one at most.
class DungeonManager {
public:
    static DungeonManager& Instance();

    // Makes a network match, and returns it or null. ClientMatch::OnMatchSuccess and SetLS come first, because the
    // match opens the battle link in its first frame.
    Dungeon* CreateDungeon(uint8_t nPlayModel, uint8_t nVersusType, uint32_t nGamePlayID, uint32_t nSceneID,
                           uint64_t nSeed);
    // szCR is the text of a record file. When the record is refused, failure gets the line and the reason.
    void CreateDungeonReplay(std::string_view szCR, std::string* failure = nullptr);
    void CreateDungeonGuide();       // the tutorial; calls the script function CreateDungeonGuideDone once it is made
    void CreateDungeonGuideLocal();  // the practice match after the tutorial
    void CreateDungeonLocal(std::vector<std::shared_ptr<SMatchHero>> matchHeroList, uint32_t sceneID);
    // Makes a match of the player with and against AI heroes. With bClone they all play the player's hero.
    void CreateDungeonLocalWithHero(const SLocalHero& player, PlayModel nPlayModel, VersusType nVersusType, bool bClone,
                                    const SScpGameSceneNode* sceneNode);

    // Both end the current match, and may be called from inside its tick or a script call. Only Release also closes the
    // battle link.
    void Release();
    void ExitReplay();

    void AllPlayerReady();
    void OnPause(bool bPause);

    // How the scripts lead the tutorial. The first three call DungeonGuide, and do nothing in any other match.
    void SetDungeonGuideInfo(int32_t nIndex);
    void ResetDungeonGuideInfo();
    void AddGuideBuff(std::string_view szParam);
    void DungeonGuidePause(bool bPause);  // makes everything but the balls stand still, or go on
    void AddGuideSceneStaticObjects(uint32_t nID);

    std::unique_ptr<Dungeon> mCurDungeon;
    ISceneView* mSceneView = nullptr;                      // shows the matches; null: nobody watches
    IResources* mResources = nullptr;                      // null: nothing needs to be loaded
    bool mIsPaused = false;                                // the player has hidden the client
    std::function<void(const Dungeon& match)> mTickCheck;  // called after every tick of every match, for tests

private:
    bool HasMatch(const char* szCaller) const;
    bool Start(std::unique_ptr<Dungeon> match, const SDungeonInit& init);
    bool BeginLocal(const char* szCaller) const;  // false while there is a match
    void StartLocal(std::vector<std::shared_ptr<SMatchHero>> heroes, SDungeonInit init);
    bool CanEnd() const;
    void End();
};

}  // namespace VoWorld
