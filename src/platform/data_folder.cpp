/*
 * Holds two paths in plain globals without a lock; the getters return references, so one taken
 * earlier shows what a setter stores later.
 */
#include "platform/data_folder.h"

#include <utility>

namespace VoBase {
namespace {

std::string persistentFolder = ".";
std::string packagedFolder = ".";

}  // namespace

const std::string& PersistentFolder() {
    return persistentFolder;
}

const std::string& PackagedFolder() {
    return packagedFolder;
}

void SetPersistentFolder(std::string path) {
    persistentFolder = std::move(path);
}

void SetPackagedFolder(std::string path) {
    packagedFolder = std::move(path);
}

}  // namespace VoBase
