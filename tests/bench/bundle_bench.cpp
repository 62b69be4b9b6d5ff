/*
 * Compares loading a model from a bundle with loading it from the assets folder, and times the
 * opening of the bundle by itself. Device packs the models into a bundle in a temporary home and
 * puts the former home back when it goes. Each benchmark keeps one for as long as it runs.
 */
#include <benchmark/benchmark.h>
#include <fstream>

#include <unistd.h>

#include "bundles/asset_bundle_manager.h"
#include "engine/files.h"
#include "engine/picture/model.h"
#include "engine/resources.h"

// What it costs that a resource comes from a bundle, where the same one lies beside the game otherwise.

namespace {
// A device on which all models of assets/Model lie in one bundle.
class Device {
public:
    Device() {
        // The process id keeps two runs at the same time out of each other's folder.
        Files::SetHome(std::filesystem::temp_directory_path() / ("brinefold-bench-" + std::to_string(getpid())));
        std::vector<std::string> contents;
        std::vector<AssetBundle::Asset> assets;
        for (const auto& entry : std::filesystem::directory_iterator(Resources::Root() / "Model"))
            if (entry.path().extension() == ".glb") {
                std::ifstream file(entry.path(), std::ios::binary);
                contents.emplace_back(std::istreambuf_iterator<char>(file), std::istreambuf_iterator<char>());
                assets.push_back({"#Model/" + entry.path().stem().string(), ".glb", {}});
            }
        // The contents are assigned in a second pass, when the vector has stopped growing and its
        // strings no longer move.
        for (size_t i = 0; i < assets.size(); ++i) assets[i].content = contents[i];
        const std::string bytes = AssetBundle::Write(assets);
        size = static_cast<int64_t>(bytes.size());
        Files::WritePrivate("AssetBundle/model.bytes", bytes);
    }
    ~Device() {
        AssetBundleManager::Instance().Clear(true, true);
        // The folder must go while the home still points to it: with the next line first, this
        // would delete the former home.
        std::filesystem::remove_all(Files::Home());
        Files::SetHome(m_before);
    }

    int64_t size = 0;

private:
    // Initialized before the constructor's body runs, so it holds the home from before SetHome.
    std::filesystem::path m_before = Files::Home();
};
}  // namespace

static void OpenBundle(benchmark::State& state) {
    const Device device;
    for (auto _ : state) {
        // Clearing in each round makes Find open the bundle anew instead of answering with the one
        // from the round before.
        AssetBundleManager::Instance().Clear(false, false);
        if (!AssetBundleManager::Instance().Find("model")) state.SkipWithError("there is no bundle");
    }
    state.SetBytesProcessed(state.iterations() * device.size);
}
BENCHMARK(OpenBundle)->Unit(benchmark::kMillisecond);

// What was loaded stays in memory, so there are few rounds.
static void LoadModel(benchmark::State& state, const char* path) {
    const Device device;
    // Opens the bundle before the clock starts, so the rounds measure the model alone.
    AssetBundleManager::Instance().Find("model");
    for (auto _ : state) {
        Resources::LoadAnew('/');
        if (!Resources::Load<Model>(path)) state.SkipWithError("there is no model");
    }
}
BENCHMARK_CAPTURE(LoadModel, FromBundle, "#Model/Whale")->Unit(benchmark::kMillisecond)->Iterations(50);
BENCHMARK_CAPTURE(LoadModel, FromAssets, "Model/Whale")->Unit(benchmark::kMillisecond)->Iterations(50);
