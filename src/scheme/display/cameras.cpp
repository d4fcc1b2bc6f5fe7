/*
 * Maps the columns of the tables for camera flights and for effects over the picture to their row
 * fields.
 */
#include "scheme/display/cameras.h"

namespace VoScheme {

// pointSpeed, fieldOfView and callback are stored as plain text, while movePath and lookAtPath are
// converted to points here.
const Columns<SScpCameraPath> SScpCameraPath::columns = {
    {0, &SScpCameraPath::nID},        {1, &SScpCameraPath::moveTime},    {2, &SScpCameraPath::movePath},
    {3, &SScpCameraPath::pointSpeed}, {4, &SScpCameraPath::fieldOfView}, {5, &SScpCameraPath::lookAtPath},
    {6, &SScpCameraPath::nextID},     {7, &SScpCameraPath::waitTime},    {8, &SScpCameraPath::callback},
};

const Columns<SScpCameraFXEffect> SScpCameraFXEffect::columns = {
    {0, &SScpCameraFXEffect::nID},
    {1, &SScpCameraFXEffect::nResID},
    {2, &SScpCameraFXEffect::nPriority},
};

}  // namespace VoScheme
