#include <chrono>
#include <ctime>

#include <benchmark/benchmark.h>

#include "activities/activity_spot.h"
#include "actors/character_model.h"
#include "bubbles/floating_ui.h"
#include "common/tables/aquarium_rows.h"
#include "common/tables/facility_rows.h"
#include "common/tables/game_setting.h"
#include "common/tables/inhabitant_rows.h"
#include "common/tables/table_data_manager.h"
#include "core/camera_manager.h"
#include "core/i_update.h"
#include "engine/clip_player.h"
#include "engine/film/film_recorder.h"
#include "engine/interface/canvas.h"
#include "engine/interface/interface.h"
#include "engine/picture/camera.h"
#include "engine/picture/device.h"
#include "engine/picture/model.h"
#include "engine/picture/model_renderer.h"
#include "engine/picture/picture.h"
#include "engine/picture/sea.h"
#include "engine/picture/sky.h"
#include "engine/picture/sun.h"
#include "engine/play/pace.h"
#include "engine/resources.h"
#include "engine/scene.h"
#include "engine/text_template.h"
#include "engine/world.h"
#include "hud/massive_collecting_item_ui.h"
#include "net/app_settings.h"
#include "player/aquarium_container.h"
#include "player/character_container.h"
#include "player/facilities_container.h"
#include "player/item_container.h"
#include "rich_player.h"
#include "scenes/main_controller.h"
#include "ui/ui_manager.h"
#include "whale/blowhole.h"
#include "whale/whale_prop_agent.h"
#include "workers/worker_base.h"

// What the game shows, as a machine without a graphics card draws it, too. "processorMs" is what all threads together
// work for a frame; unlike the frames a second it hardly depends on what else the machine does. The larger picture
// comes first, since the screen doesn't grow any more. The tiny one tells what corners and triangles cost alone. Limits
// for the main scene in software on two cores (taskset -c 0,1): 25 ms at 540 x 960, 50 ms at 1080 x 1920. A close look
// at somebody on the complete island may take 33 ms at 540 x 960.

namespace {
double Now() { return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count(); }

double ProcessorNow() { return static_cast<double>(std::clock()) / CLOCKS_PER_SEC; }

SceneObject* Place(const char* model, const glm::vec3& position) {
    SceneObject* object = SceneObject::Create(model);
    object->SetLocalPosition(position);
    object->Add<ModelRenderer>()->SetModel(Resources::Load<Model>(std::string("Model/") + model));
    return object;
}

// The whale with 100 trees and 60 walking residents below the game's controls.
void Populate() {
    World::Reset();
    SceneObject* eye = SceneObject::Create("Eye");
    eye->Add<Camera>();
    eye->SetLocalPosition({-40, 42, 62});
    eye->LookAt({0, 14, -4});
    SceneObject* sun = SceneObject::Create("Sun");
    sun->Add<Sun>();
    sun->LookAt({-0.4f, -1, -0.6f});
    SceneObject::Create("Sky")->Add<Sky>();
    SceneObject::Create("Sea")->Add<Sea>();
    Place("Whale", {0, 0, 0})->Get<ClipPlayer>()->Play("Swim");
    const char* trees[] = {"TreePine", "TreePink", "TreeRound", "TreePalm", "TreeLime"};
    for (int i = 0; i < 100; ++i)
        Place(trees[i % 5], {static_cast<float>(i % 10) * 2 - 9, 15, static_cast<float>(i / 10) * 3 - 18});
    for (int i = 0; i < 60; ++i)
        Place("Resident", {static_cast<float>(i % 6) * 3 - 8, 15, static_cast<float>(i / 6) * 3 - 16.5f})
            ->Get<ClipPlayer>()
            ->Play("MN_BS_00_Walk");
    SceneObject* canvas = SceneObject::Create("Canvas");
    canvas->Add<Canvas>();
    CreateFrom("Screens/InterfaceSample", canvas);
}

// As fast as it can, or, where manual time counts, at the pace of the game.
template<class Begin> void Show(benchmark::State& state, Begin&& begin, bool isPaced = false) {
    const glm::ivec2 size(state.range(0), state.range(1));
    Device::SetSize(size);
    if (!Device::IsOpen() && !Device::Open(size, false, "")) {
        state.SkipWithError("this machine can't draw");
        return;
    }
    begin();
    double update = 0;
    double layout = 0;
    double picture = 0;
    double least = 1e9;
    Picture::Statistics most;  // shadows aren't drawn in each frame
    const auto frame = [&] {
        const double begin = Now();
        World::Frame(1 / 30.0);
        const double updated = Now();
        Interface::Refresh();
        const double laidOut = Now();
        Picture::Draw();
        Device::Show();
        update += updated - begin;
        layout += laidOut - updated;
        picture += Now() - laidOut;
        least = std::min(least, Now() - begin);
        if (Picture::LastFrame().triangles > most.triangles) most = Picture::LastFrame();
    };
    for (int i = 0; i < 40; ++i) frame();  // until the painter knows what stands still
    most = {};
    update = layout = picture = 0;
    least = 1e9;
    const uint64_t layouts = CanvasKeeper::LayoutCount();
    const double processor = ProcessorNow();
    Pace pace;
    for (auto _ : state) {
        if (isPaced) pace.Wait();
        const double began = Now();
        frame();
        if (isPaced) state.SetIterationTime(Now() - began);
    }
    using Counter = benchmark::Counter;
    state.counters["processorMs"] = Counter((ProcessorNow() - processor) * 1000, Counter::kAvgIterations);
    state.counters["leastMs"] = least * 1000;
    state.counters["updateMs"] = Counter(update * 1000, Counter::kAvgIterations);
    state.counters["layoutMs"] = Counter(layout * 1000, Counter::kAvgIterations);
    state.counters["pictureMs"] = Counter(picture * 1000, Counter::kAvgIterations);
    state.counters["layouts"] = static_cast<double>(CanvasKeeper::LayoutCount() - layouts);
    state.counters["drawCalls"] = most.drawCalls;
    state.counters["triangles"] = static_cast<double>(most.triangles);
    state.counters["fps"] = Counter(1, Counter::kIsIterationInvariantRate);
    World::Reset();
}

void WhaleAndResidents(benchmark::State& state) { Show(state, &Populate); }
BENCHMARK(WhaleAndResidents)->Args({1080, 1920})->Args({540, 960})->Unit(benchmark::kMillisecond)->UseRealTime();

void OpenMainScene() {
    World::Reset();
    Scenes::Load("Main");
    for (int i = 0; i < 30; ++i) World::Frame(1 / 30.0);  // until the camera has arrived
    Interface::Refresh();
}
void MainScene(benchmark::State& state) { Show(state, &OpenMainScene); }
BENCHMARK(MainScene)
    ->Args({1080, 1920})
    ->Args({540, 960})
    ->Args({54, 96})
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime();

// Moves everybody on, as the main scene does once it has started.
class Ticks : public Component {
public:
    void OnFrame() override { m_updates.Advance(1 / 30.0f); }

private:
    Updates m_updates;
};

// Everybody is at work, and the shows of their houses have begun.
void StartWork() {
    SceneObject::Create("Ticks")->Add<Ticks>();
    for (ActivitySpot* spot : Scenes::FindAll<ActivitySpot>()) spot->m_cooltime = 0;
    for (int i = 0; i < 600; ++i) World::Frame(1 / 30.0);
}

constexpr int32_t GrownWhale = 33;  // whose back has all its land

// The island with all facilities in all their grades, on a whale of that level.
void OpenCompleteIsland(int32_t level) {
    UserData::Level = level;
    OpenMainScene();
    // No server has an answer for which the scene would begin, and the first view is another one each time.
    MainController& main = *MainController::Instance();
    CameraManager::Instance().Init(main.Home(), GameCamera3D::Mode::Local);
    for (const auto& [id, facility] : main.m_facilities) facility->OnMainSceneStart();
    main.SetSurroundings(true);
    UIManager::Instance().FadeOff(0);
    for (int i = 0; i < 90; ++i) World::Frame(1 / 30.0);
}
void OwnAllFacilities() {
    for (const DSFacilities& row : TableDataManager::TableOf<DSFacilities>())
        UserData::UserFacilities->Add(row.Key(), 50, 4, 1, ServerSyncTime::Instance().GetSyncTime());
}

// At rest, from near by while a house is built again and again, at work, and with a close look at somebody.
void CompleteIsland(benchmark::State& state) {
    const RichPlayer player;
    OwnAllFacilities();
    Show(state, [&] {
        OpenCompleteIsland(GrownWhale);
        if (!state.range(2)) return;
        if (state.range(2) == 2) return StartWork();
        if (state.range(2) == 3) {
            SceneObject& somebody = *WorkerBase::All().front()->m_controller;
            CameraManager::Instance().m_worldCamera->OnFocusing(&somebody, 2, 11, &somebody);
            for (int i = 0; i < 90; ++i) World::Frame(1 / 30.0);
            return;
        }
        SceneObject* house = MainController::Instance()->GetFacilities(6)->Owner();
        CameraManager::Instance().m_worldCamera->OnFixedCamera(house->Find("ViewPoint"));
        const auto build = [house] { house->Need<ClipPlayer>().Restart("create", 0); };
        UIManager::Instance().CallLater("build", 0, build, 3);
    });
}
BENCHMARK(CompleteIsland)
    ->ArgNames({"", "", "does"})
    ->ArgsProduct({{1080}, {1920}, {0, 1, 2, 3}})
    ->ArgsProduct({{540}, {960}, {0, 1, 2, 3}})
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime();

// The whole island under a fountain, rain on the glass and the rainbow after it.
void Fountain(benchmark::State& state) {
    const RichPlayer player;
    Show(state, [&] {
        OpenMainScene();
        MainController& main = *MainController::Instance();
        CameraManager::Instance().Init(main.Home(), GameCamera3D::Mode::Local);
        for (const auto& [id, facility] : main.m_facilities) facility->OnMainSceneStart();
        if (!state.range(2)) return;
        const auto spout = [&main] { main.GetFacilities<Blowhole>()->OnFountain(); };
        UIManager::Instance().CallLater("spout", 0, spout, 5);
        for (int i = 0; i < 90; ++i) World::Frame(1 / 30.0);  // until it is at its height
    });
}
BENCHMARK(Fountain)
    ->ArgNames({"", "", "shows"})
    ->ArgsProduct({{1080}, {1920}, {0, 1}})
    ->ArgsProduct({{540}, {960}, {0, 1}})
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime();

// The first view of the island, with so many things on the whale's brow.
void DressedWhale(benchmark::State& state) {
    const RichPlayer player;
    Show(state, [&] {
        OpenMainScene();
        const MainController& main = *MainController::Instance();
        CameraManager::Instance().Init(main.Home(), GameCamera3D::Mode::Local);
        const auto& kinds = TableDataManager::TableOf<DSWhale_Prop>();
        for (int i = 0; i < state.range(2); ++i) {
            const auto thing = std::make_shared<PropData>();
            thing->m_p0 = -1;  // wherever the skin is nearest
            thing->m_position = glm::vec3(i % 6 * 4 - 10, 14, i / 6 * 2.5f + 25);
            main.GetFacilities<Blowhole>()->m_propAgent->SetProp(kinds[static_cast<size_t>(i) % 10], thing);
        }
        UIManager::Instance().FadeOff(0);
    });
}
BENCHMARK(DressedWhale)
    ->ArgNames({"", "", "things"})
    ->ArgsProduct({{1080}, {1920}, {0, 30}})
    ->ArgsProduct({{540}, {960}, {0, 30}})
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime();

// The land that has come with the whale's levels, beside none of it.
void IslandOfLevel(benchmark::State& state) {
    const RichPlayer player;
    OwnAllFacilities();
    Show(state, [&] { OpenCompleteIsland(static_cast<int32_t>(state.range(2))); });
}
BENCHMARK(IslandOfLevel)
    ->ArgNames({"", "", "level"})
    ->ArgsProduct({{1080}, {1920}, {1, GrownWhale}})
    ->ArgsProduct({{540}, {960}, {1, GrownWhale}})
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime();

// Out at sea, with all that can be built on the back of the oldest whale.
void OutAtSea(benchmark::State& state) {
    const RichPlayer player;
    OwnAllFacilities();
    Show(state, [] {
        World::Reset();
        UserData::Level = GrownWhale;
        UserData::NickName = "Sindri";
        Scenes::Load("Landscape");
        for (int i = 0; i < 30; ++i) World::Frame(1 / 30.0);
        UIManager::Instance().FadeOff(0);
    });
}
BENCHMARK(OutAtSea)->Args({1080, 1920})->Args({540, 960})->Unit(benchmark::kMillisecond)->UseRealTime();

// A bowl of the highest level, full to the last place or empty.
void FillBowl(bool full) {
    AquariumData& bowl = *UserData::UserAquarium->Get(GameSetting::Int("DefaultAquariumID"));
    while (!bowl.IsMaxLevel()) bowl.LevelUp();
    bowl.m_pet.m_datas.clear();
    bowl.m_deco.m_datas.clear();
    if (!full) return;
    const auto& pets = TableDataManager::TableOf<DSAquarium_Pet>();
    for (int i = 0; i < bowl.GetPetSlotSize(); ++i)
        ++bowl.m_pet.m_datas[pets[static_cast<size_t>(i) % pets.size()].Key()];
    const auto& things = TableDataManager::TableOf<DSAquarium_Prop>();
    for (int i = 0; i < bowl.GetDecoSlotSize(); ++i) {
        const auto thing = std::make_shared<PropBase>();
        thing->m_position = glm::vec3(i % 4 * 0.2f - 0.3f, 0, i / 4 * 0.22f - 0.22f);
        bowl.m_deco.m_datas.Add(things[static_cast<size_t>(i) % things.size()].Key(), thing);
    }
}
void OpenAquarium() {
    World::Reset();
    Scenes::Load("Aquarium");
    for (int i = 0; i < 4; ++i) World::Frame(1 / 30.0);  // the bowl comes with the third
}
void InAquarium(benchmark::State& state) {
    const RichPlayer player;
    FillBowl(state.range(2));
    Show(state, &OpenAquarium);
}
BENCHMARK(InAquarium)
    ->ArgNames({"", "", "full"})
    ->ArgsProduct({{1080}, {1920}, {0, 1}})
    ->ArgsProduct({{540}, {960}, {0, 1}})
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime();

// Until the full bowl is seen; what lies on the disk is known from the last time.
void WayIntoAquarium(benchmark::State& state) {
    const RichPlayer player;
    FillBowl(true);
    Device::SetSize({540, 960});
    if (!Device::IsOpen() && !Device::Open({540, 960}, false, ""))
        return state.SkipWithError("this machine can't draw");
    for (auto _ : state) {
        OpenAquarium();
        Interface::Refresh();
        Picture::Draw();
        Device::Show();
    }
    World::Reset();
}
BENCHMARK(WayIntoAquarium)->Unit(benchmark::kMillisecond)->UseRealTime();

// What a film costs the game. Frames come at their usual pace, since the encoder works between them, too.
void MainSceneFilmed(benchmark::State& state) {
    const std::filesystem::path file = std::filesystem::temp_directory_path() / "brinefold-bench.mp4";
    std::optional<FilmRecorder> film;
    Show(
        state,
        [&] {
            OpenMainScene();
            if (state.range(2)) film.emplace(file, FilmRecorder::Settings());
        },
        true);
}
BENCHMARK(MainSceneFilmed)
    ->ArgNames({"", "", "filmed"})
    ->Args({1080, 1920, 0})
    ->Args({1080, 1920, 1})
    ->Args({540, 960, 0})
    ->Args({540, 960, 1})
    ->Iterations(150)
    ->Unit(benchmark::kMillisecond)
    ->UseManualTime();

// With 60 bubbles all over the island. At rest nothing is laid out.
void MainSceneWithBubbles(benchmark::State& state) {
    Show(state, [] {
        OpenMainScene();
        for (int i = 0; i < 60; ++i) {
            SceneObject* thing = SceneObject::Create("Thing");
            thing->SetPosition({static_cast<float>(i % 6) * 5 - 12, 20, static_cast<float>(i / 6) * 4 - 16});
            const auto kind = static_cast<FloatingUI::FloatingType>(i % (FloatingUI::RelayAttendance + 1));
            FloatingUI::Get(kind, MainController::Instance()->WorldSpaceCanvas())->Active(thing);
        }
        for (int i = 0; i < 30; ++i) World::Frame(1 / 30.0);
    });
}
BENCHMARK(MainSceneWithBubbles)->Args({1080, 1920})->Args({540, 960})->Unit(benchmark::kMillisecond)->UseRealTime();

// Forty icons on their way to the counters, again and again.
void MainSceneCollecting(benchmark::State& state) {
    const RichPlayer player;
    Show(state, [] {
        OpenMainScene();
        const auto collect = [] {
            const ItemContainer& items = *UserData::UserInventory;
            MassiveCollectingItemUI::Action({items.GoldID(), items.HeartID(), items.StoneID(), items.ShellFishID()},
                                            {540, 960, 0}, 10);
        };
        UIManager::Instance().CallLater("collect", 0, collect, 1.5f);
    });
}
BENCHMARK(MainSceneCollecting)->Args({1080, 1920})->Args({540, 960})->Unit(benchmark::kMillisecond)->UseRealTime();

// Residents of the main scene side by side, plain or each in other clothes. What they cost to draw grows with the kinds
// of things that they wear: twice as many people take no more calls.
void Folk(benchmark::State& state) {
    const RichPlayer player;
    std::vector<std::unique_ptr<CharacterData>> folk;
    Show(state, [&] {
        World::Reset();
        CreateFrom("VolumeProfile/Main/Default_aos");
        SceneObject* eye = SceneObject::Create("Eye");
        eye->Add<Camera>();
        eye->SetLocalPosition({0, 12, -16});
        eye->LookAt({0, 2, 0});
        std::map<std::string, std::vector<int32_t>> things;
        for (const DSCharacter_Prop& prop : TableDataManager::TableOf<DSCharacter_Prop>())
            things[prop.Type].push_back(prop.Key());
        for (int i = 0; i < state.range(2); ++i) {
            folk.push_back(CharacterData::Create(std::to_string(i), 1001));
            const auto wear = [&](const char* place, int which) {
                const std::vector<int32_t>& choice = things[place];
                folk.back()->m_inventory.push_back(choice[static_cast<size_t>(which) % choice.size()]);
            };
            if (state.range(3)) {  // no two alike
                wear("head", i);
                wear("face", i / static_cast<int>(things["head"].size()));
                wear("back", i);
                wear("foot", i);
            }
            auto* model = CreateFrom("Prefab/Folk/Resident")->Add<CharacterModel>();
            model->Owner()->SetPosition({static_cast<float>(i % 10) - 4.5f, 2, static_cast<float>(i / 10)});
            model->Set(folk.back().get());
            model->PlayAnimation(CharacterAnimationState::Walk, false);
        }
    });
}
BENCHMARK(Folk)
    ->ArgNames({"", "", "people", "dressed"})
    ->Args({540, 960, 60, 0})
    ->Args({540, 960, 60, 1})
    ->Args({540, 960, 120, 0})
    ->Args({540, 960, 120, 1})
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime();

// The levels of the options: 0 low, 1 middle, 2 high.
void MainSceneOfQuality(benchmark::State& state) {
    AppSettings::SetQualityLevel(static_cast<int32_t>(state.range(2)));
    MainScene(state);
    AppSettings::SetQualityLevel(2);
}
BENCHMARK(MainSceneOfQuality)
    ->Args({540, 960, 0})
    ->Args({540, 960, 1})
    ->Args({540, 960, 2})
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime();
}  // namespace
