#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "base/events/event.h"
#include "engine/assets/bundle.h"
#include "engine/scene/object.h"
#include "engine/ui/canvas/sprite.h"
#include "scheme/display/resources.h"

namespace VoUI {

using namespace VoEngine;
using VoScheme::SScpResLoad;

enum class LoadStatus { None = 0, Loading = 1, Success = 2, Failed = 3 };

// What (Resource, UILoadDone) carries. uiObj reads as gone once the screen is unloaded.
struct SUILoadDoneContext : EventRecord<SUILoadDoneContext> {
    std::string szUIName{};
    Handle<SceneObject> uiObj{};
};

// One bundle that screens need. Its children are the bundles that its row depends on: they load before it, one at a
// time and in the row's order. It stays loaded for as long as it has a parent or a reference, and fires (Resource,
// ResLoadDone) with its row's id when it has loaded. A failed bundle is tried again by the next request that needs it.
class UIAssetsNode : public std::enable_shared_from_this<UIAssetsNode> {
public:
    UIAssetsNode() = default;
    UIAssetsNode(const UIAssetsNode&) = delete;
    UIAssetsNode& operator=(const UIAssetsNode&) = delete;
    virtual ~UIAssetsNode() = default;

    LoadStatus mLoadStatus() const { return m_status; }
    const SScpResLoad& mResLoadData() const { return *m_row; }

    void AddRef() { ++m_nRefCount; }
    void RemoveRef();
    std::shared_ptr<Sprite> GetSprite(const std::string& spriteName) const;  // null unless the bundle is loaded

protected:
    friend class UIAssetsManager;

    // Links the dependencies and, unless isChild, begins to load. False if one of them is unknown or leads back here.
    virtual bool Init(std::shared_ptr<const SScpResLoad> row, bool isChild);
    virtual void Release();
    virtual void LoadAssets();  // all children are loaded
    virtual Task OnAssetBundleLoad(std::shared_ptr<AssetBundle> bundle);

    void StopLoading();
    void CloseBundle();
    void UnlinkChildren();

    LoadStatus m_status = LoadStatus::None;
    std::shared_ptr<AssetBundle> m_AssetBundle;
    bool IsRelease = false;

private:
    static Task LoadRoutine(std::shared_ptr<UIAssetsNode> node);

    bool LinkDependency(std::string_view item);
    bool Needs(const UIAssetsNode& node) const;
    void SetParent(UIAssetsNode& parent) { m_Parent.push_back(&parent); }
    void RemoveParent(const UIAssetsNode* parent);
    void LoadWhatIsMissing();
    void ForgetFailures();
    void CheckCanLoadAssets();

    std::shared_ptr<const SScpResLoad> m_row;
    uint32_t mIEnumerator = 0;  // the task host's number for the latest load
    int32_t m_nRefCount = 0;
    std::vector<UIAssetsNode*> m_Parent;  // one entry for each link
    std::vector<std::shared_ptr<UIAssetsNode>> m_Child;
    bool m_isLinking = false;
};

// The bundle of a screen. Releasing it destroys the screen but keeps the template, so the next request is answered
// as soon as the dependencies are there.
class UINode final : public UIAssetsNode {
public:
    const std::shared_ptr<SUILoadDoneContext>& mLoadDoneContext() const { return m_context; }

private:
    bool Init(std::shared_ptr<const SScpResLoad> row, bool isChild) override;
    void Release() override;
    void LoadAssets() override;
    Task OnAssetBundleLoad(std::shared_ptr<AssetBundle> bundle) override;

    std::shared_ptr<Template> LoadedTemplate() const;
    void Fail();
    void Announce();

    Handle<SceneObject> m_UIObj;
    std::optional<Request<Asset>> m_AssetBundleRequest;
    std::shared_ptr<SUILoadDoneContext> m_context = std::make_shared<SUILoadDoneContext>();
    bool m_isAwaited = false;  // from a request to its answer
};

// Has the nodes of all screens and of their bundles, by the names of their rows.
class UIAssetsManager {
public:
    static UIAssetsManager& Instance();

    std::shared_ptr<UIAssetsNode> GetAssetsNode(const std::string& name) const;  // null if there is none
    // The node of that name, made if there is none. Unless isChild, what it lacks begins to load.
    std::shared_ptr<UIAssetsNode> CreateAssetsNode(const std::shared_ptr<const SScpResLoad>& row, bool isChild);
    // The same for a screen. Null if the name belongs to a plain node.
    std::shared_ptr<UINode> CreateUINode(const std::shared_ptr<const SScpResLoad>& row, bool isChild);

    // With isUI the node stays registered.
    void ReleaseAssetsNode(const std::string& name, bool isUI);
    void ReleaseAssetsNode(UIAssetsNode& node, bool isUI);

    // Null, with an error in the log, if the atlas isn't loaded or has no such sprite.
    std::shared_ptr<Sprite> GetSprite(const std::string& assetsName, const std::string& spriteName) const;

    // Ends all loads, destroys all screens and releases UILoadManager too. Call it while the Engine still runs.
    void Release();

private:
    friend UIAssetsNode;

    void LoadAssets(UIAssetsNode& node);

    std::vector<std::shared_ptr<UIAssetsNode>> m_AssetNodeList;  // the oldest first
};

}  // namespace VoUI
