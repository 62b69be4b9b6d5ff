// Templates and JSON: what opening a screen and reading a server's reply cost.
#include <benchmark/benchmark.h>

#include "engine/clone.h"
#include "engine/json.h"
#include "engine/scene_object.h"
#include "engine/text_template.h"
#include "engine/world.h"

namespace {
class Drawn : public Component {
public:
    std::string sprite;
    glm::vec4 colour{1};
    glm::vec2 size{0};
    FIELDS(sprite, colour, size)
};
class Pressed : public Component {
public:
    Ref<Drawn> picture;
    std::string text;
    FIELDS(picture, text)
};
REGISTER_COMPONENT(Drawn);
REGISTER_COMPONENT(Pressed);

// A screen of 100 objects: a panel with 33 buttons of three objects each.
std::string Screen() {
    // The style stands for three objects: the button itself with both components, and its children
    // Icon and Label. The words before each = are the names given in FIELDS above, so renaming a
    // field there means changing this text.
    std::string text = "style button  Drawn sprite=Interface/Button colour=#ffcc00 size=240,90  Pressed picture=Icon\n"
                       "  Icon        Drawn sprite=Sprites/Heart size=64,64\n"
                       "  Label       Drawn size=180,40\n"
                       "Screen        Drawn\n";
    for (int i = 0; i < 33; ++i)
        text += "  Button" + std::to_string(i) + "  button  text=\"Press me\"  position=10,20,0\n";
    return text;
}

void ParseScreen(benchmark::State& state) {
    const std::string text = Screen();
    // The result is dropped within the round, so the time includes releasing it.
    for (auto _ : state) benchmark::DoNotOptimize(Template::Parse(text, "Screen.txt"));
}
BENCHMARK(ParseScreen)->Unit(benchmark::kMicrosecond);

void BuildScreen(benchmark::State& state) {
    const auto screen = Template::Parse(Screen(), "Screen.txt");
    for (auto _ : state) {
        SceneObject* built = screen->Build();
        // The clock stands still while the screen is removed. Without the removal, screens would
        // pile up from round to round.
        state.PauseTiming();
        built->DestroyNow();
        World::Frame(0);
        state.ResumeTiming();
    }
}
BENCHMARK(BuildScreen)->Unit(benchmark::kMicrosecond);

void CloneScreen(benchmark::State& state) {
    // The original is built once and stays for the whole loop; each round destroys just its copy.
    SceneObject* original = Template::Parse(Screen(), "Screen.txt")->Build();
    for (auto _ : state) {
        SceneObject* built = Clone(*original);
        state.PauseTiming();
        built->DestroyNow();
        World::Frame(0);
        state.ResumeTiming();
    }
    World::Reset();
}
BENCHMARK(CloneScreen)->Unit(benchmark::kMicrosecond);

struct Item {
    int itemID = 12345;
    // Twenty digits are more than an unsigned 64-bit integer holds, which ends at
    // 18446744073709551615, so the number travels as text.
    std::string count = "98765432109876543210";
    std::string lastReward = "2026-12-25T09:30:00+00:00";
    float share = 0.25f;
    bool isNew = true;
    FIELDS(itemID, count, lastReward, share, isNew)
};
struct Account {
    std::vector<Item> items = std::vector<Item>(2000);  // about 200 KB
    FIELDS(items)
};

void ReadAccount(benchmark::State& state) {
    const std::string json = WriteJson(Account{});
    for (auto _ : state) {
        // The inner braces make the list empty. With Account{} it would start with its 2000
        // default items, and building those would be timed as well.
        Account account{{}};
        // A failed read ends the benchmark with an error, as its time would say nothing about
        // reading.
        if (!ReadJson(json, account)) state.SkipWithError("not read");
    }
    state.SetBytesProcessed(int64_t(json.size()) * state.iterations());
}
BENCHMARK(ReadAccount)->Unit(benchmark::kMicrosecond);

void WriteAccount(benchmark::State& state) {
    const Account account;
    for (auto _ : state) benchmark::DoNotOptimize(WriteJson(account));
}
BENCHMARK(WriteAccount)->Unit(benchmark::kMicrosecond);
}  // namespace
