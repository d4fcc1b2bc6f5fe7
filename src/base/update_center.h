#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <string_view>
#include <vector>

namespace VoBase {

// Something that is stepped once per frame while it is in the update list. It leaves the list when it is destroyed.
class IKyUpdate {
public:
    IKyUpdate() = default;
    virtual ~IKyUpdate();
    IKyUpdate(const IKyUpdate&) = delete;
    IKyUpdate& operator=(const IKyUpdate&) = delete;

    virtual bool Update() = 0;  // returning false removes it from the list

    uint32_t mKyU_ID = 0;  // 0 while it isn't registered
};

// The update list. Those registered last are stepped first.
class UpdateCenter {
public:
    static UpdateCenter& Instance();

    void Push(IKyUpdate& u, std::string_view szDebugInfo = {});
    void Pop(IKyUpdate& u);
    // Removes `u` from the list at once, but frees it only at the end of the frame, because it may be running now.
    void Retire(std::unique_ptr<IKyUpdate> u);
    void Update();

private:
    friend class IKyUpdate;

    void Remove(const IKyUpdate& u);

    std::vector<IKyUpdate*> m_UpdateList;
    std::vector<std::unique_ptr<IKyUpdate>> m_Retired;
    size_t m_toStep = 0;  // how many entries, at the front of the list, this frame has still to step
};

}  // namespace VoBase
