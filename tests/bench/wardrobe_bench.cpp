#include <chrono>

#include <benchmark/benchmark.h>

#include "actors/character_manager.h"
#include "actors/character_model.h"
#include "common/tables/inhabitant_rows.h"
#include "engine/interface/interface.h"
#include "engine/interface/recycling_list.h"
#include "engine/picture/device.h"
#include "engine/picture/picture.h"
#include "engine/scene.h"
#include "engine/time.h"
#include "engine/world.h"
#include "player/character_data.h"
#include "residents_ui/ui_character_book_mark_popup.h"
#include "residents_ui/ui_character_preview_popup.h"
#include "residents_ui/ui_character_resources_popup.h"
#include "rich_player.h"
#include "ui/ui_manager.h"

// Sixty residents, each of whom wears four things. The cupboard and the album have to open within a frame of 33 ms, and
// so has each frame of scrolling through the album. The preview draws a stage of its own before the island.

namespace {
constexpr float FrameTime = 1 / 30.0f;

template<class F> double MillisecondsOf(const F& work) {
    const auto start = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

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

// Opens a screen again and again. The first opening builds it and reads its pictures.
template<class Screen> void Open(benchmark::State& state, const typename Screen::UIArgument& argument) {
    const auto open = [&] {
        UIManager::Instance().ShowUI<Screen>(argument);
        World::Frame(FrameTime);  // in which lists get their rows
        Interface::Refresh();
    };
    const auto close = [&] {
        UIManager::Instance().Hide<Screen>();
        for (int i = 0; i < 30; ++i) World::Frame(FrameTime);
    };
    UIManager::Instance().ShowUI("UIHeader");  // as always on the island
    for (int i = 0; i < 30; ++i) World::Frame(FrameTime);
    Interface::Refresh();
    state.counters["firstMs"] = MillisecondsOf(open);
    close();
    for (auto _ : state) {
        open();
        state.PauseTiming();
        close();
        state.ResumeTiming();
    }
}

void OpenCupboard(benchmark::State& state) {
    const DressedIsland island;
    Open<UICharacterResourcesPopup>(
        state, {.m_listType = UICharacterResourcesPopup::ListType::HeadParts, .m_model = island.Resident()});
    state.counters["dressed"] = island.Count();
}
// The frames between two openings take far longer than what is measured.
BENCHMARK(OpenCupboard)->Iterations(50)->Unit(benchmark::kMillisecond);

void OpenAlbum(benchmark::State& state) {
    const DressedIsland island;
    Open<UICharacterBookMarkPopup>(state, {});
}
BENCHMARK(OpenAlbum)->Iterations(50)->Unit(benchmark::kMillisecond);

// To its end and back, two rows in each frame.
void ScrollAlbum(benchmark::State& state) {
    const DressedIsland island;
    UIManager::Instance().ShowUI<UICharacterBookMarkPopup>();
    for (int i = 0; i < 30; ++i) World::Frame(FrameTime);
    auto* list = UIManager::Instance().GetUI<UICharacterBookMarkPopup>()->GetInChildren<RecyclingList>(true);
    int frame = 0;
    double worst = 0;
    for (auto _ : state) {
        worst = std::max(worst, MillisecondsOf([&] {
                             list->MoveTo(std::abs(60 - 2 * (++frame % 60)));
                             World::Frame(FrameTime);
                             Interface::Refresh();
                         }));
    }
    state.counters["worstMs"] = worst;
}
BENCHMARK(ScrollAlbum)->Iterations(300)->Unit(benchmark::kMillisecond);

void FrameWithPreview(benchmark::State& state) {
    Device::SetSize({540, 960});
    if (!Device::IsOpen() && !Device::Open({540, 960}, false, ""))
        return state.SkipWithError("this machine can't draw");
    const DressedIsland island;
    if (state.range(0)) UIManager::Instance().ShowUI<UICharacterPreviewPopup>(UICharacterPreviewPopup::Sample());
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
