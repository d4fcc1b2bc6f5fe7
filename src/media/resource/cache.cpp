/*
 * Keeps a loaded resource between its users. Load asks a loader, the loader calls OnResLoad, and
 * Answer fires the event from whose record the users Pop; what they Push back makes the entry idle
 * again. CanRelease weighs the status, the time of the last use, the record of the last answer and
 * what is still out. A pool counts its instances with the help of their markers, while a shared
 * asset counts Pops against Pushes.
 */
#include "media/resource/cache.h"

#include <algorithm>
#include <limits>
#include <utility>
#include <vector>

#include "base/guarded_call.h"
#include "engine/scene/scene.h"
#include "engine/scene/template.h"
#include "media/resource/loaders.h"
#include "media/resource/manager.h"
#include "media/resource/res_reset.h"

namespace VoMedia {

void VoResCache::Init(std::shared_ptr<const SScpResLoad> scp) {
    m_scp = std::move(scp);
    m_nStatus = ResLoadStatus::None;
    CountUse();
}

void VoResCache::Load() {
    if (m_nStatus == ResLoadStatus::None) {
        const std::shared_ptr<ResLoad> loader = VoResManager::Instance().GetResLoad(*m_scp);
        m_Owner = loader;
        // Set before AddRequest, because a loader that has already failed calls OnResLoad from
        // within it, and its Error must not be overwritten.
        m_nStatus = ResLoadStatus::Loading;
        return loader->AddRequest(shared_from_this());
    }
    // While the entry is loading, a further Load needs no step of its own: the one event to come
    // reaches all who wait for the id.
    if (m_nStatus != ResLoadStatus::Loading) Answer();
    if (m_nStatus == ResLoadStatus::Error) {
        TRACE::LogError("VoResCache::Load Got Error, Maybe Not Exist, Res ID={0}",
                        VoResPathFinder::Instance().VoResID(m_scp->nID));
    }
}

void VoResCache::OnResLoad(std::shared_ptr<Asset> obj) {
    m_Object = std::move(obj);
    m_nStatus = m_Object ? ResLoadStatus::Done : ResLoadStatus::Error;
    Answer();
}

void VoResCache::Answer() {
    if (m_nStatus == ResLoadStatus::Error) {
        EventEngine::Instance().FireExecute(VoEventID::Resource, VoEventType::ResLoadError, m_scp->nID);
        return;
    }
    const auto answer = std::make_shared<SResourceLoadContext>();
    answer->cache = shared_from_this();
    // Covers the time between the event and the users' Pop: as long as the record lives,
    // CanRelease says no, even with a time-out of 0.
    m_lastAnswer = answer;
    CountUse();
    EventEngine::Instance().FireExecute(VoEventID::Resource, VoEventType::ResLoadDone, m_scp->nID, answer);
}

void VoResCache::CountUse() {
    m_fUpdateTime = FrameTime::realtimeSinceStartup;
}

bool VoResCache::CanRelease(double fTimeNow, double fTimeout) const {
    // Only Done qualifies, so an entry that is loading or has failed stays. Last used at 100 with
    // a time-out of 60, it can go from 160 on.
    return m_nStatus == ResLoadStatus::Done && fTimeNow >= m_fUpdateTime + fTimeout && m_lastAnswer.expired();
}

void VoResCache::Release() {
    m_Object = nullptr;
    const std::shared_ptr<ResLoad> loader = std::exchange(m_Owner, {}).lock();
    // For a missing asset, ResLoad::Answer has already lowered the loader's count, so a failed
    // entry must not report itself again.
    if (loader && m_nStatus != ResLoadStatus::Error) loader->OnChildRelease();
}

// ---- VoResCacheSceneObject

ResObject VoResCacheSceneObject::Pop() {
    CountUse();
    SceneObject* idle = TakeIdle();
    return {.instance = idle ? idle : Instantiate()};
}

// Anybody may have destroyed an instance while it was idle.
SceneObject* VoResCacheSceneObject::TakeIdle() {
    while (!m_Pool.empty()) {
        SceneObject* instance = m_Pool.front().Get();
        m_Pool.pop_front();
        VoResCacheMono* marker = instance ? instance->Get<VoResCacheMono>() : nullptr;
        // Drops the handle of a destroyed instance, and also an object that has lost its marker,
        // since the pool could no longer count it.
        if (!marker) continue;
        marker->mIsIdle = false;
        instance->SetParent(nullptr, Keep::Local);
        return instance;
    }
    return nullptr;
}

SceneObject* VoResCacheSceneObject::Instantiate() {
    const auto original = Asset::As<Template>(m_Object);
    if (!original) return nullptr;
    SceneObject& instance = TheScene().Instantiate(*original);
    instance.GetOrAdd<VoResCacheMono>().owner = std::static_pointer_cast<VoResCacheSceneObject>(shared_from_this());
    // The marker's destructor takes this back through OnResDestroy, so the count stays right
    // whoever destroys the instance.
    ++m_nInstantiateCount;
    instance.SetActive(false);
    return &instance;
}

void VoResCacheSceneObject::Push(const ResObject& obj, bool) {
    // bRelease has no effect on a pool, and the time-out isn't restarted here: it runs on from the
    // last Pop or answer.
    if (obj.instance) m_Pool.push_back(obj.instance);
}

bool VoResCacheSceneObject::CanRelease(double fTimeNow, double fTimeout) const {
    const auto exists = [](const Handle<SceneObject>& instance) { return instance.Get() != nullptr; };
    // Dead handles must not count. Of 3 instances, let one be destroyed while idle and one be in
    // use: the pool has 2 handles and m_nInstantiateCount is 2, but only 1 handle still finds its
    // object, so the pool stays.
    return VoResCache::CanRelease(fTimeNow, fTimeout) && std::ranges::count_if(m_Pool, exists) >= m_nInstantiateCount;
}

void VoResCacheSceneObject::Release() {
    for (const Handle<SceneObject>& instance : std::exchange(m_Pool, {}))
        if (instance) instance->Destroy();
    VoResCache::Release();
}

// ---- VoResCacheReference

ResObject VoResCacheReference::Pop() {
    ++m_nRef;
    return {.asset = m_Object};
}

void VoResCacheReference::Push(const ResObject& obj, bool bRelease) {
    // An asset of another entry is refused before m_nRef changes, or it would make up for a Pop
    // that is still out.
    if (obj.asset != m_Object) {
        const auto nameOf = [](const std::shared_ptr<Asset>& asset) { return asset ? asset->Name() : ""; };
        return TRACE::LogError("VoResCacheReference::Push Object Not Equal, Res name={0}, Push name={1}",
                               nameOf(m_Object), nameOf(obj.asset));
    }
    --m_nRef;
    // The lowest double lies before any time-out, so only m_nRef and a pending answer can still
    // hold the entry. Each Push sets the time anew, so the last one decides.
    m_fUpdateTime = bRelease ? std::numeric_limits<double>::lowest() : FrameTime::realtimeSinceStartup;
}

bool VoResCacheReference::CanRelease(double fTimeNow, double fTimeout) const {
    return VoResCache::CanRelease(fTimeNow, fTimeout) && m_nRef <= 0;
}

// ---- VoResCacheMono

namespace {

// SceneObject::Walk would skip an instance that is hidden, or that hangs below something hidden.
void CollectResets(const SceneObject& object, std::vector<IVoResReset*>& resets) {
    // The object itself is taken even if it is hidden; a hidden child is left out with all below
    // it.
    object.ForEach<IVoResReset>([&](IVoResReset& reset) { resets.push_back(&reset); });
    for (const auto& child : object.Children())
        if (child->IsActive()) CollectResets(*child, resets);
}

}  // namespace

// OnDestroy would not do: it isn't called on an instance that was never active.
VoResCacheMono::~VoResCacheMono() {
    if (const auto pool = owner.lock()) pool->OnResDestroy();
}

void VoResCacheMono::Reset() {
    std::vector<IVoResReset*> resets;
    // Collected before the first call, so a ResReset may switch objects on or off without changing
    // who is called. It must not delete another component of the list, whose plain pointer would
    // dangle.
    CollectResets(Object(), resets);
    for (IVoResReset* reset : resets)
        GuardedCall("VoResCacheMono", "Reset", [reset] { reset->ResReset(); });
}

}  // namespace VoMedia
