#include <chrono>

#include <benchmark/benchmark.h>

#include "actors/character_manager.h"
#include "actors/character_model.h"
#include "common/tables/inhabitant_rows.h"
#include "engine/interface/interface.h"
#include "engine/picture/device.h"
#include "engine/picture/picture.h"
#include "engine/scene.h"
#include "engine/time.h"
#include "engine/world.h"
#include "player/character_data.h"
#include "residents_ui/ui_character_preview_popup.h"
#include "residents_ui/ui_character_resources_popup.h"
#include "rich_player.h"
#include "ui/ui_manager.h"

// The wardrobe of somebody with sixty residents, each of whom wears four things. The cupboard has to open within a
// frame of 33 ms. The preview draws a stage of its own before the island.

namespace {
constexpr float FrameTime = 1 / 30.0f;

class DressedIsland {
public:
    DressedIsland() {
        World::Reset();
        Time::UseVirtualClock();
        Scenes::Load("Main");
        for (int i = 0; i < 60; ++i) World::Frame(FrameTime);
        const auto& things = TableDataManager::TableOf<DSCharacter_Prop>();
        size_t next = 0;
        for (CharacterModel* each : CharacterManager::Instance().GetAll<CharacterModel>(false)) {
            for (int i = 0; i < 4; ++i) each->m_data->m_inventory.push_back(things[next++ % things.size()].Key());
            m_resident = each;
            ++m_count;
        }
    }
    ~DressedIsland() { World::Reset(); }
    CharacterModel* Resident() const { return m_resident; }
    int Count() const { return m_count; }

private:
    const RichPlayer m_player;
    CharacterModel* m_resident = nullptr;
    int m_count = 0;
};

void OpenCupboard(benchmark::State& state) {
    const DressedIsland island;
    const auto cupboard = std::make_shared<UICharacterResourcesPopup::UIArgument>();
    cupboard->m_model = island.Resident();
    cupboard->m_listType = UICharacterResourcesPopup::ListType::HeadParts;
    UIManager& screens = UIManager::Instance();
    const auto open = [&] {
        screens.ShowUI<UICharacterResourcesPopup>(cupboard);
        Interface::Refresh();
    };
    const auto close = [&] {
        screens.Hide<UICharacterResourcesPopup>();
        for (int i = 0; i < 30; ++i) World::Frame(FrameTime);
    };
    // The first opening builds the screen and reads its pictures.
    using Clock = std::chrono::steady_clock;
    const auto start = Clock::now();
    open();
    state.counters["firstMs"] = std::chrono::duration<double, std::milli>(Clock::now() - start).count();
    close();
    for (auto _ : state) {
        open();
        state.PauseTiming();
        close();
        state.ResumeTiming();
    }
    state.counters["dressed"] = island.Count();
}
// The frames between two openings take far longer than what is measured.
BENCHMARK(OpenCupboard)->Iterations(50)->Unit(benchmark::kMillisecond);

void FrameWithPreview(benchmark::State& state) {
    Device::SetSize({540, 960});
    if (!Device::IsOpen() && !Device::Open({540, 960}, false, ""))
        return state.SkipWithError("this machine can't draw");
    const DressedIsland island;
    if (state.range(0)) UIManager::Instance().ShowUI("UICharacterPreviewPopup", UICharacterPreviewPopup::Sample());
    const auto frame = [] {
        World::Frame(FrameTime);
        Interface::Refresh();
        Picture::Draw();
        Device::Show();
    };
    for (int i = 0; i < 40; ++i) frame();
    for (auto _ : state) frame();
}
BENCHMARK(FrameWithPreview)
    ->ArgName("open")
    ->Arg(0)
    ->Arg(1)
    ->Unit(benchmark::kMillisecond)
    ->MeasureProcessCPUTime()
    ->UseRealTime();
}  // namespace
