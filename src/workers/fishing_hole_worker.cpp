/*
 * Keeps a fisher and the fish in his bucket busy with clips picked by weight. Both use one and the
 * same state with several clips, and OnUpdate starts it again for whichever of the two has
 * stopped, so they run independently.
 */
#include "workers/fishing_hole_worker.h"

#include "actors/character_anim.h"
#include "engine/picture/model_renderer.h"
#include "engine/scene_object.h"

REGISTER_COMPONENT(FishingHoleWorker);

namespace {
constexpr auto Busy = CharacterAnimationState::Event1;
}

void FishingHoleWorker::OnCreate() {
    WorkerBase::OnCreate();
    // The weights add up to 10000: idling has half of them, a catch only 500, or one in twenty.
    m_animation->m_stateNames = {{Busy,
                                  {{"NP_AN_00_Idle", 5000},
                                   {"NP_AN_00_Bounce", 1500},
                                   {"NP_AN_00_Check", 1500},
                                   {"NP_AN_00_Fail", 1000},
                                   {"NP_AN_00_Sucees", 500},
                                   {"NP_AN_00_TakeoutFish", 500}}}};
    SceneObject* fish = &*Ref(Owner()->Find("FX_FS"));
    fish->Need<ModelRenderer>();  // brings the clips
    m_bucketFish = fish->Add<CharacterAnim>();
    // Needs the clip player, so it has to follow the renderer that brings it.
    m_bucketFish->m_clipAnimators = {fish->Get<ClipPlayer>()};
    m_bucketFish->m_stateNames = {{Busy, {{"Idle", 9300}, {"jump01", 100}, {"jump02", 100}, {"PocoPoco", 500}}}};
    m_animation->Play(Busy, false);
    m_bucketFish->Play(Busy, false);
}

void FishingHoleWorker::OnUpdate() {
    for (CharacterAnim* each : {m_animation.Get(), m_bucketFish.Get()})
        if (!each->IsPlaying(0, Busy)) each->Play(Busy, true);
}
