#pragma once

#include <cstdint>
#include <memory>

#include "world/bullet/bullet.h"
#include "world/object/obj.h"

namespace VoWorld {

// The base of components that put a shape on the pitch for a while, such as walls and buff zones. The object ends when
// the time is up, and takes the shape with it.
class ObjComTimedShape : public ObjCom {
public:
    bool mNeedUpdate() const override { return true; }
    void Update(uint32_t nDeltaTime) override;
    void OnDelete() override;
    void AddTo(StateDigest& state) const override;

protected:
    static constexpr int32_t endless = INT32_MAX;

    void Put(std::shared_ptr<Collision> shape, int32_t nTimeLength);

    int32_t m_nTimeLength = 0;  // milliseconds left; setting it to 0 ends the object with its next update

private:
    std::shared_ptr<Collision> m_Collision;
};

}  // namespace VoWorld
