#pragma once

#include "scheme/reading/table.h"

namespace VoScheme {

// A flight of the camera.
struct SScpCameraPath {
    uint32_t nID = 0;
    int32_t moveTime = 0;
    std::vector<Vector3> movePath;
    std::string pointSpeed;   // "1;1;2": one for each point of movePath
    std::string fieldOfView;  // also one for each point of movePath
    std::vector<Vector3> lookAtPath;
    uint32_t nextID = 0;  // the path that follows; 0: none
    int32_t waitTime = 0;
    std::string callback;  // "part of the way;name;argument|...": see view/camera/preview_callbacks.h

    static const Columns<SScpCameraPath> columns;
};

class SchemeCameraPath : public TableByID<SchemeID::CameraPath, SScpCameraPath> {};

// An effect over the whole picture.
struct SScpCameraFXEffect {
    uint32_t nID = 0;
    uint32_t nResID = 0;
    int32_t nPriority = 0;

    static const Columns<SScpCameraFXEffect> columns;
};

class SchemeCameraFXEffect : public TableByID<SchemeID::CameraFXEffect, SScpCameraFXEffect> {};

}  // namespace VoScheme
