#pragma once

namespace VoMedia {

// For a component whose object is used again: VoResManager::Unload calls this before the instance goes into its pool.
class IVoResReset {
public:
    virtual ~IVoResReset() = default;
    virtual void ResReset() = 0;
};

}  // namespace VoMedia
