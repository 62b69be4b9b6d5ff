/*
 * Shows the layers of land that the whale's past levels have brought, and plays the show in which
 * a new one arrives. OnLevelUp leaves that show with IslandShows in two forms: OnExpansion plays
 * it, and FinishExpansion serves those who skip it. Both close with End, which tells of a new body
 * and settles the guide. Rebuild switches the layers by the level table, and GrowsWith asks
 * IsGrown about the result on each of its frames. FlyTo keeps the view and its resting place,
 * around which Tremble shakes it.
 */
#include "facilities/land_mark.h"

#include "actors/island_stage.h"
#include "common/game_util.h"
#include "common/tables/table_data_manager.h"
#include "common/tables/whale_rows.h"
#include "core/camera_manager.h"
#include "core/layers.h"
#include "core/resource_manager.h"
#include "core/sound_manager.h"
#include "data/localization.h"
#include "data/words.h"
#include "engine/clip_player.h"
#include "engine/operation.h"
#include "engine/picture/mesh.h"
#include "engine/picture/mesh_renderer.h"
#include "engine/picture/model_renderer.h"
#include "engine/scene.h"
#include "engine/tween.h"
#include "engine/world/collider.h"
#include "hud/island_shows.h"
#include "hud/ui_footer.h"
#include "hud/ui_whale_message.h"
#include "player/user_data.h"
#include "player/user_guides.h"
#include "tutorial/guide.h"
#include "ui/game_notification_manager.h"
#include "ui/screen_lock.h"
#include "ui/ui_coroutine_skip.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(LandMark);
REGISTER_COMPONENT(GrowsWith);
REGISTER_OPERATION(LandMark, PushUp);
REGISTER_OPERATION(LandMark, Startle);
REGISTER_OPERATION(LandMark, Tremble);

namespace {
constexpr const char* Before = "default";  // the clip that comes before each layer
}  // namespace

void LandMark::OnCreate() {
    TouchableObject::OnCreate();
    Owner()->GetAllInChildren<ModelRenderer>(true);  // have made their parts by now
    m_animation = Owner()->GetInChildren<ClipPlayer>(true);
    if (const SceneObject* layers = Owner()->Find("Object"))
        for (SceneObject* layer : layers->Children()) {
            layer->SetLayer(Layers::Houses);
            layer->Add<MeshCollider>();
            // Without an Object in the template this list stays empty: Rebuild then switches
            // nothing, and IsGrown answers false.
            m_layer.emplace_back(layer);
        }
}

void LandMark::Rebuild() {
    std::set<std::string> reached;
    // A row counts once its level is passed: at level 5 the rows up to 4 do, and row 5 doesn't
    // yet. Names are compared in lower case, so table and template may differ in that.
    for (const DSWhale_Level& row : TableDataManager::TableOf<DSWhale_Level>())
        if (row.Key() < UserData::Level && !row.LandMark.empty()) reached.insert(GameUtil::ToLower(row.LandMark));
    // Layers that no passed row names are switched off here as well.
    for (const auto& layer : m_layer) layer->SetActive(reached.contains(GameUtil::ToLower(layer->Name())));
}

bool LandMark::IsGrown(std::string_view layerID) const {
    // Unlike in Rebuild, the name has to match to the letter.
    const auto layer = std::ranges::find(m_layer, layerID, [](const Ref<SceneObject>& each) { return each->Name(); });
    auto* body = layer != m_layer.end() && (*layer)->IsActive() ? (*layer)->Get<MeshRenderer>() : nullptr;
    // A piece is in its place when its blend shape has no weight left. The names come from the
    // body's own mesh, so the weight is followed without a check. A mesh without blend shapes
    // counts as whole as soon as its layer is active.
    const auto isWhole = [body](const Mesh::BlendShape& piece) { return *body->FindWeight(piece.name) == 0; };
    return body && std::ranges::all_of(body->ItsMesh()->blendShapes, isWhole);
}

// A layer without a view of its own gets the one of the whole island. Even that may be missing, so
// the caller checks for null.
SceneObject* LandMark::ViewOf(const std::string& layerID) const {
    SceneObject* own = layerID.empty() ? nullptr : Owner()->FindChild("Views/" + layerID);
    return own ? own : Owner()->Find("ViewPoint");
}

Tween LandMark::FlyTo(SceneObject& view) {
    constexpr float Speed = 10;
    constexpr float AboveItsNews = 0.2f;  // a share of the picture
    GameCamera3D& camera = *CameraManager::Instance().m_worldCamera;
    m_view = &view;
    // Taken before anything trembles, because Tremble sets the view relative to this place and
    // brings it back there.
    m_place = view.LocalPosition();
    const Tween flight = camera.OnFlyingTo(view, Speed);
    camera.SetShift(AboveItsNews);
    return flight;
}

float LandMark::Begin(std::string_view clip) {
    m_animation->Play(clip);
    return m_animation->LengthOf(clip);
}

void LandMark::OnLevelUp() {
    // The level has already risen by now, so at level 5 the new layer is the one in row 4, just as
    // Rebuild counts it.
    const auto* left = TableDataManager::GetData<DSWhale_Level>(UserData::Level - 1);
    if (!left) return;
    // The name is copied into both functions, since they run later. It may be empty; the show then
    // comes without a layer.
    IslandShows::Await({this, left->LandMark, [this, layer = left->LandMark] { return OnExpansion(layer); },
                        [this, layer = left->LandMark] { FinishExpansion(layer); }});
    StartRoutine(HoldNews());
}

// What the new level has brought is told after the show, however long that waits.
Routine LandMark::HoldNews() {
    constexpr float UntilItBegins = 1;
    while (IslandShows::IsAwaitedBy(*this)) {
        // Asked for anew each frame, for as long as the show is awaited.
        GameNotificationManager::Instance().Pause(NotificationType::Basic, UntilItBegins);
        co_await NextFrame{};
    }
}

Routine LandMark::OnExpansion(std::string layerID) {
    UIManager& screens = UIManager::Instance();
    // Any of the clips may be missing, and so may the player; the show then leaves out that part.
    const auto has = [this](std::string_view clip) { return m_animation && m_animation->Find(clip); };
    const std::string rise = layerID + "Rises";
    SoundManager::Instance().PlaySFX("Sound/FX/SD_BG_etc3");
    Rebuild();
    // Rebuild has just switched the layer on. Its rise is set to the start before the routine
    // first waits, or the layer would be seen standing there already.
    if (has(rise)) m_animation->Sample(rise, 0);
    IslandStage stage({.fliesHome = true});
    float seconds = 0;
    if (SceneObject* view = ViewOf(layerID); view && has(Before)) {
        m_animation->Sample(Before, 0);
        co_await NextFixedStep{};
        co_await FlyTo(*view);
        // The length is kept for the end of the show, where it serves a layer that has no clip of
        // its own.
        co_await Seconds{seconds = Begin(Before)};
        if (has(rise)) co_await Seconds{Begin(rise)};
    }

    // From here on the show can't be skipped: the player closes the next screen, and the rest runs
    // under a lock.
    screens.Hide<UICoroutineSkip>();
    screens.ShowUI("UIWhaleUpgrade");
    StartRoutine(ThrowConfetti());
    co_await Until([&screens] { return !screens.IsShowUI("UIWhaleUpgrade"); });

    if (!layerID.empty()) {
        const ScreenLock lock = ScreenLock::Take();
        CameraManager::Instance().m_worldCamera->SetShift(0);
        if (has(layerID)) seconds = Begin(layerID);
        // With a "default" of 3 seconds and no clip for the layer, this waits 3 seconds; with
        // neither of them it doesn't wait.
        co_await Seconds{seconds};
    }
    co_await stage.Leave();
    // Comes after the stage is left, because it may open a message or the pages of a guide.
    End();
}

// Right before the lens.
Routine LandMark::ThrowConfetti() {
    constexpr float Pause = 0.25f, Life = 4;
    const SceneObject& eye = *CameraManager::Instance().m_worldCamera->Owner();
    // These are offsets along the camera's own axes, to both sides and then in the middle. Its
    // position is read anew for each burst, so they also fit a camera that moves.
    for (const glm::vec3& place : {glm::vec3(-0.9f, -1, 6), glm::vec3(0.9f, -0.8f, 6), glm::vec3(0, -0.4f, 6)}) {
        ResourceManager::SpawnEffect("Prefab/FX/Confetti", eye.Position() + eye.Rotation() * place, Life, Owner());
        co_await Seconds{Pause};
    }
}

void LandMark::FinishExpansion(const std::string& layerID) {
    if (m_view) Tweens::Kill(m_view.Get(), Finish::Complete);  // it stays where it is for the next one
    if (ClipState* clip = m_animation ? m_animation->Find(layerID) : nullptr) {
        // A clip that still runs would overwrite the last pose, which is set next.
        m_animation->Stop();
        m_animation->Sample(layerID, clip->Length());
    }
    End();
}

void LandMark::End() {
    const auto* before = TableDataManager::GetData<DSWhale_Level>(UserData::Level - 1);
    const auto* now = TableDataManager::GetData<DSWhale_Level>(UserData::Level);
    // Compares the level just left with the one reached; if either has no row, the body counts as
    // unchanged.
    const bool hasNewBody = before && now && before->Model != now->Model;
    if (hasNewBody) UIWhaleMessage::Open(Text(Words::FeelBrandNew));  // it shows at sea
    if (UserData::HasCompletedGuide(GuideField::WhaleLevelUp)) return;
    // Finishing this guide leads on to the one for the nickname, unless that has been done or
    // there is no footer.
    const auto complete = [] {
        Guide::Complete(GuideField::WhaleLevelUp);
        UIFooter* footer = UIManager::Instance().GetUI<UIFooter>();
        if (footer && !UserData::HasCompletedGuide(GuideField::NickName)) footer->StartNickNameGuide();
    };
    // A guide that is playing shows its last pages first and completes after them; otherwise it is
    // completed at once.
    if (UserData::PlayingGuide)
        Guide::EndWithPages("Tutorial_Guide21", complete);
    else
        complete();
}

void LandMark::PushUp(const std::string& place) { Spawn("Prefab/FX/PushUp", place); }
void LandMark::Startle(const std::string& place) { Spawn("Prefab/FX/Startled", place); }

void LandMark::Spawn(std::string_view effect, std::string_view place) {
    constexpr float Life = 5;
    glm::vec3 where{0};
    // ReadValue answers an empty text when it could read the place; otherwise nothing is spawned.
    // The offset is added as it is, without the land's rotation.
    if (ReadValue(TypeOf<glm::vec3>(), &where, place).empty())
        ResourceManager::SpawnEffect(effect, Owner()->Position() + where, Life, Owner());
}

void LandMark::Tremble(int32_t tenths) {
    // Only a show sets the view, so before the first one there is nothing to shake.
    if (!m_view) return;
    constexpr float Strength = 0.35f, Quickness = 55;
    // The earlier trembling is brought to its end, where nothing is left of its offset, so two of
    // them never pull at the same view.
    Tweens::Kill(this, Finish::Complete, "Tremble");
    const float seconds = static_cast<float>(tenths) / 10;
    Tweens::Value(1, 0, seconds,
                  [this, seconds](float left) {
                      // For 20 tenths the phase runs from 2 * 55 = 110 down to 0. The swing
                      // shrinks along with it, from 0.35 to nothing, so the view ends exactly on
                      // m_place. The factor 1.3 keeps the two directions out of step.
                      const float phase = left * seconds * Quickness;
                      const glm::vec3 way{std::sin(phase), std::sin(phase * 1.3f), 0};
                      if (m_view) m_view->SetLocalPosition(m_place + m_view->LocalRotation() * way * left * Strength);
                  },
                  {.ease = Ease::Linear, .name = "Tremble", .of = this});
}

void GrowsWith::OnStart() { m_land = Scenes::FindFirst<LandMark>(true); }

void GrowsWith::OnFrame() {
    const bool isThere = m_land && m_land->IsGrown(m_layer);
    // Only the children are switched; the owner stays as it is, so this check can go on.
    for (SceneObject* child : Owner()->Children()) child->SetActive(isThere);
}
