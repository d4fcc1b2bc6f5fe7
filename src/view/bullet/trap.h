#pragma once

#include <cstdint>
#include <optional>

#include "view/bullet/bullet.h"

namespace VoView {

class JokerTrapMono;

struct SObjViewComBulletJokerTrapInit : SObjViewComBulletInit {
    uint32_t nChangeFXWaitTime = 0;  // milliseconds
    uint32_t nChangeFXID = 0;        // 0: it keeps its model
};

// A trap, which the JokerTrapMono of its model shows as thrown, waiting and sprung. Its view ends 2 seconds after it
// has sprung. An enemy's trap changes to the model nChangeFXID after a while; that one is not animated, and ends at
// once.
class ObjViewComJokerTrap final : public ObjViewComBullet {
public:
    static constexpr ObjViewComType mType = ObjViewComType::JokerTrap;

    ObjViewComJokerTrap(ObjView& owner, const SObjViewComBulletJokerTrapInit& init);
    bool OnEventExecute(VoEventID, VoEventType nSrcType, uint32_t, const IEventContext* context) override;

private:
    bool InnerUpdate(float deltaTime) override;
    JokerTrapMono* mMono() const;
    void OnModel();
    void Spring(uint32_t nTargetID);

    uint32_t m_nChangeFXID = 0;  // 0: no change is to come
    float m_fTimeToChange = 0;
    std::optional<float> m_fTimeLeft;  // once it has sprung
    bool m_bIdle = false;
    bool m_bChanged = false;    // which may happen before the first model has come
    bool m_isAnimated = false;  // it has its first model
};

}  // namespace VoView
