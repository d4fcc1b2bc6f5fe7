/*
 * Loads asset bundles in the order of their dependencies and turns a screen's bundle into a scene
 * object. A request goes through UIAssetsManager to Init, which links a node to its dependencies;
 * CheckCanLoadAssets then goes down to one bundle that can load, and that bundle's
 * OnAssetBundleLoad starts the check again for its parents. Once its dependencies are there, a
 * screen loads its own template and hands a copy to UILoadManager. Release unlinks a node from its
 * dependencies, which go too once no parent or reference holds them. Children are held by shared
 * pointers, parents by plain ones.
 */
#include "ui/loading/bundle_nodes.h"

#include <algorithm>

#include "base/log.h"
#include "base/text/convert.h"
#include "engine/assets/assets.h"
#include "engine/scene/scene.h"
#include "engine/scene/template.h"
#include "media/resource/path_finder.h"
#include "ui/loading/screen_loader.h"
#include "ui/widgets/atlas_image.h"

namespace VoUI {

using VoMedia::VoResPathFinder;

namespace {

// A new screen waits here, out of sight, until its receiver puts it below a canvas.
constexpr Vector3 placeOfNewScreens{10000, 0, 0};

}  // namespace

// ---- A plain bundle

bool UIAssetsNode::Init(std::shared_ptr<const SScpResLoad> row, bool isChild) {
    m_nRefCount = 0;
    // Must come before the linking, because the node is already registered and GetAssetsNode reads
    // the row of the nodes it searches.
    m_row = std::move(row);
    IsRelease = false;

    m_isLinking = true;
    // Stops at the first entry that can't be linked: if 12 is unknown in "12;;15", 15 isn't tried.
    // Links made before that stay. The empty entry passes.
    const bool isLinked = std::ranges::all_of(Split(m_row->szDependencies, ';'), [this](std::string_view item) {
        return item.empty() || LinkDependency(item);
    });
    m_isLinking = false;

    // A child only links here. Its parent decides when it loads, so that siblings go one after
    // another.
    if (isLinked && !isChild) LoadWhatIsMissing();
    return isLinked;
}

// If A needs B and B needs A, linking A creates B, whose own linking finds A with m_isLinking set
// and refuses it. A then links B as usual, so the links never form a ring, and the recursion in
// Needs and ForgetFailures ends.
bool UIAssetsNode::LinkDependency(std::string_view item) {
    const std::optional<uint32_t> id = ToNumber<uint32_t>(item);
    const auto row = id ? VoResPathFinder::Instance().GetPathInfo(*id) : nullptr;
    const auto child = row ? UIAssetsManager::Instance().CreateAssetsNode(row, true) : nullptr;
    // A child that is still linking its own dependencies has led here.
    if (!child || child->m_isLinking || child->Needs(*this)) {
        TRACE::LogError("UIAssetsNode::LoadUI not find resload info with resid = {0}", item);
        return false;
    }
    m_Child.push_back(child);
    child->SetParent(*this);
    return true;
}

bool UIAssetsNode::Needs(const UIAssetsNode& node) const {
    return std::ranges::any_of(m_Child, [&](const auto& child) { return child.get() == &node || child->Needs(node); });
}

void UIAssetsNode::LoadWhatIsMissing() {
    ForgetFailures();
    CheckCanLoadAssets();
}

// CheckCanLoadAssets gets no further than a failed child, so a new request first sets failures
// back to None, all the way down. Bundles that are loading or loaded keep their status.
void UIAssetsNode::ForgetFailures() {
    if (m_status == LoadStatus::Failed) m_status = LoadStatus::None;
    for (const auto& child : m_Child)
        child->ForgetFailures();
}

// Goes down to the first bundle that can load now. Each bundle that has loaded starts this again for its parents.
void UIAssetsNode::CheckCanLoadAssets() {
    if (IsRelease) return;
    // With children Success, None, None, the second is started and the third waits until the
    // second calls back. A child that is Loading needs nothing here, because it calls its parents
    // when it is done.
    const auto next =
        std::ranges::find_if(m_Child, [](const auto& child) { return child->m_status != LoadStatus::Success; });
    if (next == m_Child.end())
        LoadAssets();
    else if ((*next)->m_status == LoadStatus::None)
        (*next)->CheckCanLoadAssets();
}

void UIAssetsNode::LoadAssets() {
    // Several parents may ask for the same bundle; only the first call starts a task.
    if (m_status != LoadStatus::None) return;
    m_status = LoadStatus::Loading;
    UIAssetsManager::Instance().LoadAssets(*this);
}

// The task owns the node, because a screen's receiver may release the node while the task runs.
Task UIAssetsNode::LoadRoutine(std::shared_ptr<UIAssetsNode> node) {
    const Request<AssetBundle> request = AssetBundle::OpenLater(VoResPathFinder::Instance().GetPath(*node->m_row));
    co_await request;
    // A virtual call, so a screen goes on with its own version, which loads a template.
    co_await node->OnAssetBundleLoad(request.Result());
}

Task UIAssetsNode::OnAssetBundleLoad(std::shared_ptr<AssetBundle> bundle) {
    if (!bundle) {
        TRACE::LogError("UIAssetsNode::OnAssetBundleLoad    Load Assets Failed with name = {0}", m_row->szName);
        m_status = LoadStatus::Failed;
        co_return;
    }
    m_status = LoadStatus::Success;
    m_AssetBundle = std::move(bundle);

    // A parent may be a screen that opens at once, and its receiver may load and unload others.
    std::vector<std::shared_ptr<UIAssetsNode>> parents;
    // Shared pointers keep the parents alive, and the copy keeps the loop valid if m_Parent
    // changes meanwhile. A parent released on the way returns at once from CheckCanLoadAssets.
    for (UIAssetsNode* parent : m_Parent)
        parents.push_back(parent->shared_from_this());
    for (const auto& parent : parents)
        parent->CheckCanLoadAssets();
    // The calls above may have released this very node, and then nothing is fired.
    if (!IsRelease) EventEngine::Instance().FireExecute(VoEventID::Resource, VoEventType::ResLoadDone, m_row->nID);
}

std::shared_ptr<Sprite> UIAssetsNode::GetSprite(const std::string& spriteName) const {
    return m_AssetBundle ? m_AssetBundle->Load<Sprite>(spriteName) : nullptr;
}

void UIAssetsNode::RemoveRef() {
    --m_nRefCount;
    // No link is null, so this removes none and only tests whether the node is still needed.
    RemoveParent(nullptr);
}

void UIAssetsNode::RemoveParent(const UIAssetsNode* parent) {
    // Takes away one entry only. A bundle linked by two screens has two entries and stays loaded
    // when the first screen goes.
    if (const auto link = std::ranges::find(m_Parent, parent); link != m_Parent.end()) m_Parent.erase(link);
    if (m_Parent.empty() && m_nRefCount <= 0) UIAssetsManager::Instance().ReleaseAssetsNode(*this, false);
}

void UIAssetsNode::Release() {
    StopLoading();
    UnlinkChildren();
    CloseBundle();
}

// A bundle that is on its way closes again with the request that the task held.
void UIAssetsNode::StopLoading() {
    IsRelease = true;
    KyCoroutineManager::Instance().StopCoroutine(KyCoroutineID::UI1, std::exchange(mIEnumerator, 0));
}

void UIAssetsNode::CloseBundle() {
    // The member is emptied before the bundle closes. The status goes back to None, so that a
    // later request can load it again.
    if (m_AssetBundle) std::exchange(m_AssetBundle, nullptr)->Close(LoadedAssets::Destroy);
    m_status = LoadStatus::None;
}

void UIAssetsNode::UnlinkChildren() {
    // The list is taken out first, so its shared pointers keep each child alive while RemoveParent
    // may erase it from the registry.
    for (const auto& child : std::exchange(m_Child, {}))
        child->RemoveParent(this);
}

// ---- A screen

bool UINode::Init(std::shared_ptr<const SScpResLoad> row, bool isChild) {
    // Set before the base's Init, which may get as far as Announce at once if everything is
    // loaded, and Announce clears it.
    m_isAwaited = true;
    return UIAssetsNode::Init(std::move(row), isChild);
}

void UINode::LoadAssets() {
    // Dependencies call this again whenever one of them loads; a request that has been answered
    // must not make a second screen.
    if (!m_isAwaited) return;
    const std::shared_ptr<Template> kept = LoadedTemplate();
    if (!kept) return UIAssetsNode::LoadAssets();

    m_UIObj = TheScene().Instantiate(*kept);
    // The dependencies may have been closed, and their assets destroyed, since the template was
    // loaded, so the images of the new copy are set here, inactive ones too.
    for (KyImage* image : m_UIObj->GetAllBelow<KyImage>(Inactive::Include))
        image->SetDefaultImage();
    Announce();
}

Task UINode::OnAssetBundleLoad(std::shared_ptr<AssetBundle> bundle) {
    if (!bundle) co_return Fail();
    m_status = LoadStatus::Success;
    m_AssetBundle = bundle;

    // LoadLater would read the template even after a release, when the bundles that it needs are closed.
    const auto load = [bundle, name = mResLoadData().szName] { return bundle->Load(name); };
    const Request<Asset> request = TheAssets().Later<Asset>(load);
    // Kept after the load, because LoadedTemplate reads it to answer the next request without
    // opening the bundle again.
    m_AssetBundleRequest = request;
    co_await request;

    const std::shared_ptr<Template> loaded = LoadedTemplate();
    if (!loaded) co_return Fail();
    m_UIObj = TheScene().Instantiate(*loaded);
    Announce();
}

std::shared_ptr<Template> UINode::LoadedTemplate() const {
    return m_AssetBundleRequest ? Asset::As<Template>(m_AssetBundleRequest->Result()) : nullptr;
}

void UINode::Fail() {
    TRACE::LogError("UINode::OnAssetBundleLoad    Load Assets Failed with name = {0}", mResLoadData().szName);
    m_AssetBundleRequest.reset();
    CloseBundle();
    // Comes after CloseBundle, which sets None.
    m_status = LoadStatus::Failed;
}

void UINode::Announce() {
    // Cleared before the receiver is told, because it may request this screen again, and that
    // request sets the flag anew.
    m_isAwaited = false;
    m_UIObj->SetLocalPosition(placeOfNewScreens);
    m_context->szUIName = mResLoadData().szName;
    m_context->uiObj = m_UIObj;
    UILoadManager::Instance().OnUILoadDone(mResLoadData().szName, *this);
}

void UINode::Release() {
    StopLoading();
    // Without a template there is nothing to keep, and the status returns to None. With one, the
    // bundle stays open and the status stays Success.
    if (!LoadedTemplate()) {
        m_AssetBundleRequest.reset();
        CloseBundle();
    }
    m_context->uiObj = nullptr;
    if (m_UIObj) m_UIObj->Destroy();
    m_UIObj = nullptr;
    UnlinkChildren();
}

// ---- The registry

UIAssetsManager& UIAssetsManager::Instance() {
    static UIAssetsManager manager;
    return manager;
}

std::shared_ptr<UIAssetsNode> UIAssetsManager::GetAssetsNode(const std::string& name) const {
    const auto found =
        std::ranges::find_if(m_AssetNodeList, [&](const auto& node) { return node->m_row->szName == name; });
    return found == m_AssetNodeList.end() ? nullptr : *found;
}

// A node is registered before its Init, so that a dependency that leads back to it finds it.
std::shared_ptr<UIAssetsNode> UIAssetsManager::CreateAssetsNode(const std::shared_ptr<const SScpResLoad>& row,
                                                                bool isChild) {
    std::shared_ptr<UIAssetsNode> node = GetAssetsNode(row->szName);
    if (!node) {
        // A copy of the pointer, because Init may register dependencies and so move the list's
        // elements.
        node = m_AssetNodeList.emplace_back(std::make_shared<UIAssetsNode>());
        node->Init(row, isChild);
    } else if (!isChild) {
        node->LoadWhatIsMissing();
    }
    return node;
}

std::shared_ptr<UINode> UIAssetsManager::CreateUINode(const std::shared_ptr<const SScpResLoad>& row, bool isChild) {
    std::shared_ptr<UIAssetsNode> node = GetAssetsNode(row->szName);
    if (!node) node = m_AssetNodeList.emplace_back(std::make_shared<UINode>());
    std::shared_ptr<UINode> screen = std::dynamic_pointer_cast<UINode>(node);
    // Runs for each request, unlike a plain node's, because Release has unlinked the dependencies.
    // It is called through the base, which has this class as a friend.
    if (screen) node->Init(row, isChild);
    return screen;
}

void UIAssetsManager::LoadAssets(UIAssetsNode& node) {
    node.mIEnumerator = KyCoroutineManager::Instance().StartCoroutine(
        KyCoroutineID::UI1, UIAssetsNode::LoadRoutine(node.shared_from_this()));
}

void UIAssetsManager::ReleaseAssetsNode(const std::string& name, bool isUI) {
    if (const auto node = GetAssetsNode(name)) ReleaseAssetsNode(*node, isUI);
}

void UIAssetsManager::ReleaseAssetsNode(UIAssetsNode& node, bool isUI) {
    // Release and the erase may drop the other owners, so this holds the node until both are done.
    const std::shared_ptr<UIAssetsNode> kept = node.shared_from_this();
    node.Release();
    // Searched by value after Release, which may itself have erased dependencies from the list.
    if (!isUI) std::erase(m_AssetNodeList, kept);
}

std::shared_ptr<Sprite> UIAssetsManager::GetSprite(const std::string& assetsName, const std::string& spriteName) const {
    const std::shared_ptr<UIAssetsNode> node = GetAssetsNode(assetsName);
    if (!node) {
        TRACE::LogError("UIAssetsManager::GetSprite======Node is null {0}", assetsName);
        return nullptr;
    }
    std::shared_ptr<Sprite> sprite = node->GetSprite(spriteName);
    if (!sprite)
        TRACE::LogError("UIAssetsManager::GetSprite 没有找到对应的图片，图集：{0}   图片：{1}", assetsName, spriteName);
    return sprite;
}

void UIAssetsManager::Release() {
    // The list is emptied first, so nodes that release their children can't disturb the loop. A
    // child may be released by its parent and again here; the second time it has no links or
    // bundle left.
    for (const auto& node : std::exchange(m_AssetNodeList, {}))
        node->Release();
    UILoadManager::Instance().Release();
}

}  // namespace VoUI
