#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "media/resource/held.h"
#include "support/engine/stage.h"
#include "support/game_tables.h"
#include "support/temp_folder.h"

// A Stage with the game's own tables and packed bundles, the components of all rooms, and an empty data folder. Each
// frame steps the resource manager, the update list with the events, and the audio, and takes the time scale from
// the match, as the main loop does.
//
//     GameStage stage;
//     VoMedia::HeldAsset<AudioClip> kick;
//     kick.Load(10010);
//     stage.Await(kick);
//
// For a match, make a MatchServices afterwards; VoResManager::Init then lets the match load the real resources.
class GameStage : public Stage {
public:
    explicit GameStage(const std::vector<std::string>& rows = {});  // as for GameTables
    ~GameStage();

    // Adds a resource of the test's own: a file such as "Lamp.object" in a downloaded bundle, and its row. The bundle
    // must not be open.
    void AddResource(uint32_t nResID, const std::string& fileName, const std::string& bytes,
                     const std::string& szABName = "tested.ab", bool bSingle = false);
    // Runs frames until the resource has come or failed. Throws if it takes over a thousand.
    void Await(const VoMedia::HeldResource& resource);

    const TempFolder dataFolder;

private:
    const std::string m_folderBefore = VoBase::PersistentFolder();
    std::optional<VoScheme::GameTables> m_tables;
};
