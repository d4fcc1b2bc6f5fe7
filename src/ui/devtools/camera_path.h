#pragma once

#include <string>
#include <vector>

#include "base/math/curves.h"
#include "engine/effects/lines.h"
#include "engine/scene/object.h"

namespace VoUI {

using namespace VoEngine;

// What happens at a share of a flight.
struct CameraCallbackInfo {
    std::string ToString() const;  // "0.5;SceneFX;Lamps"

    float fTime = 0;
    std::string funcName;
    std::string args;  // may hold several, with ";" between them
};

// A path that is being edited: a ball in the scene for each point, and a line along the curve through them.
class CameraPathData {
public:
    struct Point {
        Handle<SceneObject> ball;
        float speed = 1;
        int32_t fieldOfView = 60;
    };
    struct Pace {
        float fieldOfView = 60;
        float speed = 1;
    };

    CameraPathData(const std::string& name, SceneObject& parent);  // with two points at the origin

    // A new point at the origin becomes a copy of the one at that index, with its speed and field of view.
    void AddPointAt(size_t index, Vector3 position = {}, float speed = 1, int32_t field = 60);
    bool DelPointAt(size_t index);  // false, with an error, if fewer than two would be left
    void Clean();

    std::vector<Vector3> Positions() const;
    void Update();  // follows the balls with the curve and the line
    void SetActive(bool isActive) const;
    void ResetProgress();  // finds how far along the curve each point lies
    float GetProgressAt(size_t index) const { return m_ProgressList.at(index); }
    Pace GetFieldOfViewAndSpeed(float t) const;

    std::vector<Point> points;
    MutablePath mBezierPath;

private:
    void Rename() const;

    Handle<SceneObject> m_MainObj;
    std::vector<float> m_ProgressList;
};

}  // namespace VoUI
