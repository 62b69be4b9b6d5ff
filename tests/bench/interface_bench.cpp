/*
 * Times the refresh of the interface when nothing has changed, when a title changes its size, when
 * a long list scrolls and when one text among many changes, besides setting the list's length,
 * floating bubbles and finding the control under a touch. The fixture puts the sample panel on a
 * canvas and refreshes once, so its benchmarks start from a finished layout. The two free
 * functions fill the World themselves and reset it at their end.
 */
#include <benchmark/benchmark.h>

#include "bubbles/floating_ui.h"
#include "engine/interface/canvas.h"
#include "engine/interface/interface.h"
#include "engine/interface/label.h"
#include "engine/interface/rect.h"
#include "engine/interface/recycling_list.h"
#include "engine/interface/rounded_rectangle.h"
#include "engine/picture/camera.h"
#include "engine/scene.h"
#include "engine/text_template.h"
#include "engine/world.h"

namespace {
// The sample panel with its list of 10,000 rows.
class InterfaceBench : public benchmark::Fixture {
public:
    void SetUp(benchmark::State&) override {
        World::Reset();
        SceneObject* canvas = SceneObject::Create("Canvas");
        canvas->Add<Canvas>();
        m_panel = CreateFrom("Screens/InterfaceSample", canvas);
        m_panel->Find("Sheet")->SetActive(true);
        m_list = m_panel->GetInChildren<RecyclingList>();
        // Gives the row for an index. It reaches the list through m_list, which therefore has to
        // be set before Begin is called.
        m_list->Begin(10000, [this](int index) {
            SceneObject* row = m_list->NewItem("Jar");
            row->Find("Name")->Get<Label>()->SetText("Row " + std::to_string(index));
            return row;
        });
        Interface::Refresh();
    }
    void TearDown(benchmark::State&) override { World::Reset(); }

protected:
    // Both belong to the World: TearDown's reset ends them, and the next SetUp finds them anew.
    SceneObject* m_panel = nullptr;
    RecyclingList* m_list = nullptr;
};

BENCHMARK_F(InterfaceBench, Still)(benchmark::State& state) {
    const uint64_t before = CanvasKeeper::LayoutCount();
    for (auto _ : state) Interface::Refresh();
    // The sum over all rounds, not an average: 0 means that nothing was laid out while the panel
    // stood still.
    state.counters["layouts"] = double(CanvasKeeper::LayoutCount() - before);
}

BENCHMARK_F(InterfaceBench, LaidOutAnew)(benchmark::State& state) {
    auto* title = m_panel->Find("TitleText")->Get<Label>();
    float size = 50;
    for (auto _ : state) {
        // Swings between 50.1 and 50, as 100 - 50 + 0.1 = 50.1 and 100 - 50.1 + 0.1 = 50. Without
        // the 0.1 the size would stay at 50 and nothing would change.
        title->SetFontSize(size = 100 - size + 0.1f);
        Interface::Refresh();
    }
}

BENCHMARK_F(InterfaceBench, TenThousandRowsScrolled)(benchmark::State& state) {
    int row = 0;
    for (auto _ : state) {
        // Goes down row by row to 9899 and then back to 0, so at least 100 rows remain from the
        // target to the end.
        m_list->MoveTo(row = (row + 1) % 9900);
        Interface::Refresh();
    }
}

BENCHMARK_F(InterfaceBench, TenThousandRowsSet)(benchmark::State& state) {
    for (auto _ : state) m_list->SetCount(10000);
}

// One text changes among rows that are all on the screen. Four times the rows should take four times as long.
void OneTextAmongRows(benchmark::State& state) {
    World::Reset();
    SceneObject* canvas = SceneObject::Create("Canvas");
    canvas->Add<Canvas>();
    Label* text = nullptr;
    // There are 50 lines whatever the argument: 250 rows make 5 columns, 4000 make 80. Fewer than
    // 50 would give no column and a division by zero below.
    const int rows = static_cast<int>(state.range(0)), columns = rows / 50;
    for (int i = 0; i < rows; ++i) {
        SceneObject* row = SceneObject::Create("Row", canvas);
        Rect* place = row->Add<Rect>();
        place->SetSize({990.0f / columns, 30});
        // With 5 columns the centres lie at x = -400, -200, 0, 200 and 400. Lines are 36 apart,
        // from -900 to 49 * 36 - 900 = 864.
        place->SetAnchoredPosition({1000.0f * (i % columns + 0.5f) / columns - 500, i / columns * 36 - 900});
        row->Add<RoundedRectangle>();
        SceneObject* name = SceneObject::Create("Name", row);
        name->Add<Rect>()->SetSize({10, 10});
        // After the loop this is the label of the last row, the one whose text changes.
        text = name->Add<Label>();
        text->SetFontSize(8);
        text->SetText(std::to_string(i));
    }
    Interface::Refresh();
    int count = 0;
    for (auto _ : state) {
        // The two words take turns, so the text differs from the one before in each round.
        text->SetText(++count % 2 ? "this" : "that");
        Interface::Refresh();
    }
    World::Reset();
}
BENCHMARK(OneTextAmongRows)->ArgName("rows")->Arg(250)->Arg(1000)->Arg(4000)->Unit(benchmark::kMicrosecond);

// 60 bubbles float over an island that slides by.
void BubblesOverAMovingWorld(benchmark::State& state) {
    World::Reset();
    SceneObject* eye = SceneObject::Create("Eye");
    eye->Add<Camera>();
    SceneObject* canvas = SceneObject::Create("Canvas");
    canvas->Add<Canvas>();
    for (int i = 0; i < 60; ++i) {
        SceneObject* thing = SceneObject::Create("Thing");
        // A grid of 6 by 10, from (-10, -18) to (10, 18), at depths of 60 to 66, so that the
        // bubbles aren't all equally far away.
        thing->SetPosition({static_cast<float>(i % 6) * 4 - 10, static_cast<float>(i / 6) * 4 - 18, 60 + i % 7});
        FloatingUI::Get(FloatingUI::Nest, canvas)->Active(thing);
    }
    for (int i = 0; i < 30; ++i) World::Frame(1 / 30.0);
    float x = 0;
    for (auto _ : state) {
        // The eye jumps between x = 1 and x = 0, so no round finds the view of the last one.
        eye->SetPosition({x = 1 - x, 0, 0});
        WorldWidget::Sort(*canvas);
        Interface::Refresh();
    }
    World::Reset();
}
BENCHMARK(BubblesOverAMovingWorld)->Unit(benchmark::kMicrosecond);

BENCHMARK_F(InterfaceBench, TouchFindsItsControl)(benchmark::State& state) {
    // Relies on the layout that SetUp has made; nothing is refreshed here, so just the search is
    // timed.
    for (auto _ : state) benchmark::DoNotOptimize(Interface::ObjectAt({900, 1000}));
}
}  // namespace
