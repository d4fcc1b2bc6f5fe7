#pragma once

#include "base/math/vector.h"

// What every header of the engine may name without including it.
namespace VoEngine {

using namespace VoBase;

class Asset;
class AssetSource;
class Component;
class Overlay;
class Rectangle;
class Scene;
class SceneObject;
class Settings;
class Template;
struct Element;

}  // namespace VoEngine
