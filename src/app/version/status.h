#pragma once

// A state of the version check. Each goes through steps of its own, at most one a frame; in the step None it waits to
// be called back. File work is a step that OnThreadRun does on the worker, which sets the next step last of all. Until
// then the main thread leaves the lists of the state and of VersionCenter alone, so they need no lock.

#include <cstdint>
#include <string>

#include "base/script_bridge.h"
#include "engine/assets/bundle.h"
#include "platform/http.h"

namespace VoApp {

class Version;
class VersionCenter;
class VersionUI;

enum class VersionStatusID : int32_t { None = 0, Start = 1, Check = 2, Download = 3, End = 4, Max };

class VersionStatus {
public:
    virtual ~VersionStatus() = default;

    virtual VersionStatusID mID() const { return VersionStatusID::None; }
    void Init(Version& script) { m_VersionScript = &script; }
    virtual void Start() {}
    virtual void End() {}
    virtual void OnWebRequestDone(VoBase::HttpResponse& /*response*/) {}
    virtual void OnWebRequestDownloadBytes(int64_t /*nBytes*/) {}
    virtual void OnAssetsLoadDone(VoEngine::AssetBundle& /*bundle*/) {}
    virtual void OnLoadError(const std::string& error);  // of a download or a bundle; logs it
    virtual void Update() {}
    virtual void OnThreadRun() {}
    virtual void OnBlackScreen() {}
    virtual void OnProgressFull() {}

protected:
    // In seconds. A screen loads within a few frames, and its loader announces no failure.
    static constexpr float screenPatience = 10;

    static VersionCenter& Center();
    static VersionUI& Screen();
    static void Track(VoBase::MobAnalyEnum step);
    static std::string UpdateAddressOf(const std::string& file);  // on the update server
    // Lets the resource rows that exist now lead to the live bundles.
    static void UseLiveBundles();
    // Asked when a load of the tables has ended. If it failed, the start-up ends with a message.
    bool ExpectWholeTables() const;

    Version* m_VersionScript = nullptr;
};

}  // namespace VoApp
