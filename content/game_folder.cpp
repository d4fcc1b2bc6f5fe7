#include "game_folder.h"

std::string GameFolder() {
    return GAME_FOLDER;
}
std::string RecordedMatch() {
    return RECORDED_MATCH;
}
