#pragma once

#include <cstdint>
#include <memory>

#include "world/bullet/bullet.h"
#include "world/object/obj.h"

namespace VoWorld {

// Something that stands on the pitch for a while.
class ObjComTimedShape : public ObjCom {
public:
    bool mNeedUpdate() const override { return true; }
    void Update(uint32_t nDeltaTime) override;
    void OnDelete() override;

protected:
    static constexpr int32_t endless = INT32_MAX;

    void Put(std::shared_ptr<Collision> shape, int32_t nTimeLength);

    int32_t m_nTimeLength = 0;  // left; the object ends with its next update at 0

private:
    std::shared_ptr<Collision> m_Collision;
};

}  // namespace VoWorld
