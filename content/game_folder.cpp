#include "game_folder.h"

std::string GameFolder() {
    return GAME_FOLDER;
}
std::string PackagedPrefix() {
    return GameFolder() + "!assets/";
}
std::string SchemeBundle() {
    return PackagedPrefix() + "ddab/misc/scheme.ab";
}
std::string BuiltInBundle() {
    return BUILT_IN_BUNDLE;
}
std::string UpdateFolder() {
    return UPDATE_FOLDER;
}
std::string RecordedMatch() {
    return RECORDED_MATCH;
}
std::string KindRowFiles() {
    return KIND_ROW_FILES;
}
