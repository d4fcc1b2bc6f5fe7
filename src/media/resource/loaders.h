#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "base/tasks.h"
#include "engine/assets/bundle.h"
#include "media/resource/cache.h"

namespace VoMedia {

// Runs tasks on the task host's channels for resources, and stops them when it is destroyed.
class ResRoutines {
public:
    ResRoutines() = default;
    ResRoutines(const ResRoutines&) = delete;
    ResRoutines& operator=(const ResRoutines&) = delete;
    ~ResRoutines() { StopAll(); }

    void Start(Task routine);
    void StopAll();

private:
    std::vector<std::pair<KyCoroutineID, uint32_t>> m_started;
};

// Reads one file for all cache entries whose rows name it, and answers each through VoResCache::OnResLoad. It counts
// the entries that it serves, so that the file can be closed after the last. A loader that has failed stays, and fails
// at once from then on.
class ResLoad {
public:
    virtual ~ResLoad() = default;

    void AddRequest(const std::shared_ptr<VoResCache>& cache);
    virtual void Release() { m_routines.StopAll(); }

    bool CanRelease() const { return m_nStatus == ResLoadStatus::Done && m_nChildRef <= 0; }
    void OnChildRelease() { --m_nChildRef; }

protected:
    virtual void Serve(const std::shared_ptr<VoResCache>& cache) = 0;
    // szCaller is for the log, which tells of an asset that is null.
    void Answer(VoResCache& cache, std::shared_ptr<Asset> asset, std::string_view szCaller);

    ResLoadStatus m_nStatus = ResLoadStatus::None;
    ResRoutines m_routines;

private:
    int32_t m_nChildRef = 0;
};

// Opens a bundle once. The entries that ask meanwhile get their assets one after the other. A bundle whose row says
// bSingle is closed after these, and opened again if another entry should still ask.
class ResLoadAssetBundle final : public ResLoad {
public:
    void Release() override;  // destroys the assets that were loaded from the open bundle

private:
    void Serve(const std::shared_ptr<VoResCache>& cache) override;
    Task LoadAssetBundle(std::shared_ptr<VoResCache> first);
    Task LoadAsset(std::shared_ptr<VoResCache> cache, std::string_view szCaller);

    std::vector<std::shared_ptr<VoResCache>> m_RequestList;  // the entries that wait for the bundle to open
    std::shared_ptr<AssetBundle> m_AssetBundle;
};

// Loads one built-in resource.
class ResLoadResource final : public ResLoad {
public:
    void Release() override;

private:
    void Serve(const std::shared_ptr<VoResCache>& cache) override;
    Task LoadAsset(std::shared_ptr<VoResCache> cache);

    std::shared_ptr<Asset> m_Object;
};

}  // namespace VoMedia
