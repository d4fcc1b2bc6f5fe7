#pragma once

#include <optional>

#include "engine/render/camera.h"
#include "ui/devtools/camera_path.h"

namespace VoUI {

// Edits one row of the table of camera flights, in the file FilePath, and flies it with the object "Camera". The path
// that follows it gets an editor of its own, which only shows and flies it. What goes wrong is told on the console, and
// leaves the paths and the file as they were. Settings: PathID.
class CameraPathEditorMono final : public Component {
public:
    static std::string FilePath();

    void LoadScheme();
    void SaveScheme() const;
    void OnPreview();
    bool IsEditing() const { return movePath && m_CurStateType == EStateType::None; }

    void UpdateCameraInfo(float v);  // puts the camera at that share of the way
    void ViewPoint(size_t index);
    void AddCallback() { mCallbackList.emplace_back(); }
    void DelCallbackAt(size_t index);

    void Declare(Settings& settings) override;

    int32_t PathID = 0;
    int32_t MoveTime = 1;  // milliseconds at speed 1
    int32_t WaitTime = 0;  // before the next path
    uint32_t mNextID = 0;
    std::vector<CameraCallbackInfo> mCallbackList;
    std::optional<CameraPathData> movePath;  // both are there once it has started with a camera
    std::optional<CameraPathData> lookAtPath;

private:
    enum class EStateType { None, Preview, HoleOn };

    void OnStart() override;
    void OnEnable() override { ShowPaths(true); }
    void OnDisable() override { ShowPaths(false); }
    void OnDestroy() override { DropNextEditor(); }
    void OnFrame() override;
    void OnOverlay(Overlay& overlay) override;

    void ReadRow(std::span<const std::string_view> cells);
    std::optional<std::string> RowText() const;
    void MakeNextEditor();
    void DropNextEditor() const;
    void ShowPaths(bool isShown) const;
    void Fly();
    void EndPreview();
    static void ShowSceneFX(const std::string& fxPath);

    Handle<CameraPathEditorMono> NextCameraPath;
    Handle<CameraPathEditorMono> m_previous;  // in the chain
    Handle<Camera> m_Camera;
    std::vector<CameraCallbackInfo> m_CopyCallbackList;  // those that a preview has not come to yet
    EStateType m_CurStateType = EStateType::None;
    int32_t m_CurMoveTime = 0;
    float m_CurMoveSpeed = 0;
    float f_Value = 0;
};

// The controls for the CameraPathEditorMono on its object: which path, which pitch, and the numbers of one point.
class CameraPathInspector final : public Component {
    void OnOverlay(Overlay& overlay) override;

    size_t m_point = 0;
};

}  // namespace VoUI
