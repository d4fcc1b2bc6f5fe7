#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/render/camera.h"

namespace VoEngine {

class Device;
class Window;

// Draws the frames. Without a window it draws nothing, and all that can be asked of cameras and materials still works.
class Graphics {
public:
    Graphics();
    ~Graphics();

    // From now on frames are drawn with the window's context, and shown in it unless it is offscreen. The window must
    // outlast the engine.
    void DrawIn(Window& window);
    bool HasDevice() const { return m_device != nullptr; }

    Vector2 ScreenSize() const { return m_screenSize; }  // in pixels; 1280 by 720 until it is set
    void SetScreenSize(int width, int height);

    // ---- These do nothing without a device. The first three are for image effects and IAfterCamera.

    void Copy(const Texture& source, Texture& destination);
    // Covers the destination with that pass of the material, with source as its "_MainTex".
    void RunPass(const Texture& source, Texture& destination, const Material& material, int pass);
    void DrawNow(const Mesh& mesh, const Material& material, int pass, const Vector3& position,
                 const Quaternion& rotation);
    // A target for the moment. It goes back to the pool when the pointer is dropped.
    std::shared_ptr<Texture> Temporary(const TargetForm& form);
    bool Supports(PixelFormat format) const;
    bool Supports(const Shader& shader);  // all its passes compile

    Picture ReadPixels(const Texture& target);
    Picture ReadScreen();  // the last frame

    // The draws of a view, in their order. The list is good until the next call.
    const DrawList& DrawsOf(const View& view);
    View ScreenView() const;     // the one without a camera
    uint32_t DrawCalls() const;  // of the last frame

    ShaderKeywords mKeywords;  // on for all materials

    // ---- For the engine and its components.

    void DrawFrame();
    Roster<Drawable>& Drawables() { return m_drawables; }
    Roster<Camera>& Cameras() { return m_cameras; }
    Roster<Projector>& Projectors() { return m_projectors; }
    Roster<Light>& Lights() { return m_lights; }

private:
    struct PooledTarget {
        std::shared_ptr<Texture> texture;
        uint32_t lastFrame;
    };
    struct Place {
        std::tuple<bool, int32_t, int32_t, float> key;
        uint32_t index;
    };

    void DrawCamera(Camera& camera, Texture& target);
    void DrawView(const View& view, const Shader* replacement);
    void SetLight(const View& view);

    Roster<Drawable> m_drawables;
    Roster<Camera> m_cameras;
    Roster<Projector> m_projectors;
    Roster<Light> m_lights;
    Vector2 m_screenSize{1280, 720};

    Window* m_window = nullptr;
    std::unique_ptr<Device> m_device;
    std::unique_ptr<Texture> m_screen;
    std::shared_ptr<Material> m_copying;
    std::vector<PooledTarget> m_pool;

    // Kept from frame to frame for their memory.
    std::vector<Camera*> m_camerasInOrder;
    DrawList m_added;
    std::vector<Place> m_places;
    DrawList m_sorted;
};

Graphics& TheGraphics();  // the running Engine's

}  // namespace VoEngine
