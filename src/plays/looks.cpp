/*
 * Visits everybody on the island in turn, has the camera look at each for some seconds and
 * measures how much of them one sees. Everybody() gathers people of different sorts into one list
 * of closures, so that the rest needn't know which model it deals with. LookAtEverybody() frees
 * the camera, calls look() on the next one and hands them to Watch(), which samples Sight into a
 * Look. The Look becomes a row of the table and goes into two Summaries, that of the kind and that
 * of all.
 */
#include "plays/looks.h"

#include <algorithm>
#include <functional>
#include <map>
#include <utility>

#include <fmt/core.h>

#include "actors/character_manager.h"
#include "actors/character_model.h"
#include "actors/child_model.h"
#include "actors/npc_base_model.h"
#include "actors/package_base_model.h"
#include "actors/passer_by.h"
#include "actors/special_base_model.h"
#include "common/tables/facility_rows.h"
#include "common/tables/inhabitant_rows.h"
#include "common/tables/item_rows.h"
#include "core/camera_manager.h"
#include "core/island.h"
#include "data/localization.h"
#include "engine/picture/device.h"
#include "engine/scene.h"
#include "engine/time.h"
#include "net/server_sync_time.h"
#include "player/character_data.h"
#include "player/child_container.h"
#include "player/offline_manager.h"
#include "plays/look.h"
#include "plays/sight.h"
#include "workers/ui_facilities_worker_focusing.h"
#include "workers/worker_base.h"

namespace {
struct Somebody {
    std::string kind;
    std::string name;
    // Tested again after each passed frame, since body() follows a bare pointer that ends with
    // them.
    Ref<const Component> who;
    std::function<void()> look;                // as a tap or a list leads there
    std::function<const SceneObject*()> body;  // another one while a worker rests
};

template<class Row> std::string TitleOf(int32_t id) { return Localization::GetText<Row>(id, "Title_"); }

// Those first who soon grow up, or who come only now and then.
std::vector<Somebody> Everybody() {
    std::vector<Somebody> all;
    for (PasserBy* each : Scenes::FindAll<PasserBy>(true))
        all.push_back(
            {"Traveller", each->travelerID, each, [each] { each->OnTouchEvent(); }, [each] { return each->Owner(); }});
    for (WorkerBase* worker : WorkerBase::All())
        if (worker->IsActive())
            all.push_back(
                {"Worker", TitleOf<DSFacilities_Worker>(worker->m_workerID), worker,
                 [worker] { UIFacilitiesWorkerFocusing::Open(*worker, UIFacilitiesWorkerFocusing::Mode::Info); },
                 [worker] { return worker->m_handler->Parent(); }});
    for (CharacterBaseModel* each : CharacterManager::Instance().GetAll<CharacterBaseModel>(true)) {
        // Whoever matches none of the casts below keeps these two. A child whose data is m_dummy
        // isn't taken as a Child and falls through to the tests after it.
        std::string kind = "Traveller", name = "BabyFolk";
        if (const auto* resident = dynamic_cast<CharacterModel*>(each))
            kind = "Resident", name = resident->m_data->m_nickName;
        else if (const auto* child = dynamic_cast<ChildModel*>(each); child && !child->m_data->m_dummy)
            kind = "Child", name = child->m_data->m_nickName;
        else if (const auto* helper = dynamic_cast<NpcBaseModel*>(each))
            kind = "Helper", name = TitleOf<DSNpc>(helper->GetData()->Key);
        else if (const auto* visitor = dynamic_cast<SpecialBaseModel*>(each))
            kind = "Visitor", name = TitleOf<DSItem>(visitor->m_specialID);
        // Children go to the very front, before travellers and workers, so the child found last
        // comes first.
        all.insert(kind == "Child" ? all.begin() : all.end(),
                   {kind, name, each, [each] { each->OnTouchEvent({}); }, [each] { return each->Owner(); }});
    }
    std::map<std::string, int> known;  // several have the same
    // The first keeps the name and later ones get a number: three called Momo become Momo, Momo-2
    // and Momo-3. Pictures are saved under these names and WHOM is compared with them.
    for (Somebody& each : all)
        if (const int count = ++known[each.name]; count > 1) each.name += fmt::format("-{}", count);
    return all;
}

// Looks on, and more often while the camera goes around somebody or sees little, since that may last only a moment.
Look Watch(const Somebody& somebody, float seconds, WorstMoment& worst) {
    constexpr int Seldom = 15, Often = 3;
    constexpr float Step = 0.1f;
    Look look;
    const GameCamera3D& camera = *CameraManager::Instance().m_worldCamera;
    const auto way = [&] { return camera.Owner()->Position() - somebody.body()->Position(); };
    // Taken beforehand, so that a turn already under way when the watching starts isn't counted.
    bool isTurning = camera.IsOnItsWay();
    const double end = Time::Now() + seconds - Time::Tolerance;
    while (Time::Now() < end && somebody.who && Island::IsCameraTaken()) {
        const std::optional<Sight> sight = Sight::Of(*somebody.body());
        // Sets the pace below. Behind a wall of more than half it is what the wall leaves, so 0.7
        // of wall gives 0.3 however much of the body shows. Without a sight it is 1, which asks
        // for no haste.
        const float seen = !sight ? 1 : sight->wall > Look::Half ? 1 - sight->wall : sight->body;
        worst.Note(seen);
        // Counts the start of a turn and not its length: exchange gives the former state while
        // isTurning takes the new one.
        if (!std::exchange(isTurning, camera.IsOnItsWay()) && isTurning) look.NoteTurn();
        const glm::vec3 before = way();
        const double begin = Time::Now();
        for (int frame = 1; frame <= Seldom && somebody.who && Time::Now() < end; ++frame) {
            PassFrame();
            // From 0 to 2: one for seeing little, one for a camera that has moved more than Step
            // against the body since this look. Both together end the wait at once, one of them
            // from the third frame on, and with none it lasts fifteen frames.
            const int haste = (seen < Look::Half) + (somebody.who && glm::distance(way(), before) > Step);
            if (haste > 1 || (haste > 0 && frame >= Often)) break;
        }
        // Each sight is handed over with the time until the next one, so the uneven pace doesn't
        // favour moments that are looked at more often.
        if (sight) look.Add(*sight, static_cast<float>(Time::Now() - begin));
    }
    return look;
}

// Adds up one Look for each person. face, wall and turns are sums that need dividing by looks;
// leastFace starts at 1, the most a share can be, for min to work.
struct Summary {
    int looks = 0, whole = 0, lost = 0, hidden = 0, walled = 0;
    float face = 0, leastFace = 1, wall = 0, turns = 0;

    void Add(const Look& look) {
        constexpr float Blink = 0.3f;
        ++looks;
        whole += look.Least() >= Look::Enough;
        lost += look.Least() < Look::Half;
        hidden += look.LongestHidden() > Blink + Time::Tolerance;
        walled += look.LongestWalled() > Blink + Time::Tolerance;
        face += look.Face();
        wall += look.Wall();
        turns += look.TurnsPerMinute();
        leastFace = std::min(leastFace, look.Face());
    }
    // What the game promises, with some room for chance.
    bool IsGood() const {
        // With 20 looks, 18 must be whole, one may be hidden for long, the wall shares may add up
        // to 0.2 and the face shares must reach 13.3. Lost and walled looks are reported without
        // being judged.
        const auto count = static_cast<float>(looks);
        return static_cast<float>(whole) >= 0.9f * count && static_cast<float>(hidden) <= 0.05f * count &&
               wall <= 0.01f * count && face >= count * 2 / 3;
    }
    std::string ToText(const std::string& name) const {
        // Divides by looks, so one must have been added before. Entries of byKind come into being
        // with their first Add(), and the caller checks it for All.
        const auto count = static_cast<float>(looks);
        return fmt::format(
            "{:<10} {:3} looks, {:3.0f} % always show four fifths, {} hide more than half, {} of them for "
            "longer than a blink; {} mostly a wall for longer, {:.1f} % of the time; faces {:.0f} %, at least {:.0f} "
            "%; the camera comes around {:.1f} times a minute\n",
            name, looks, 100 * static_cast<float>(whole) / count, lost, hidden, walled, 100 * wall / count,
            100 * face / count, 100 * leastFace, turns / count);
    }
};
}  // namespace

PlayResult LookAtEverybody(std::span<const std::string> words) {
    constexpr float Flight = 2, Return = 2.5f;
    // atof makes 0 of what isn't a number, which is then refused like a negative time.
    const float seconds = words.empty() ? 30 : static_cast<float>(std::atof(words[0].c_str()));
    if (seconds <= 0 || words.size() > 2)
        return PlayResult::Failure("looks, looks SECONDS or looks SECONDS WHOM", "a line that I don't understand");
    if (!Island::Instance()) return PlayResult::Failure("the island", "another scene");
    if (!Device::IsOpen() && !Device::Open(Device::Size(), false, ""))
        return PlayResult::Failure("a picture", "this machine can't draw");

    std::string text = fmt::format("{:<10} {:<18} {:>6} {:>6} {:>6} {:>7} {:>6} {:>6} {:>6}\n", "", "", "least",
                                   "usual", "< 4/5", "< 1/2 s", "wall s", "face", "turns");
    std::map<std::string, Summary> byKind;
    Summary all;
    std::vector<Somebody> left = Everybody();
    if (words.size() > 1)
        std::erase_if(left, [&](const Somebody& each) { return words[1] != each.kind && words[1] != each.name; });
    const auto isHere = [](const Somebody& each) { return each.who && each.who->IsActive(); };
    // Searches from the start each time: who is inactive now is passed over and gets another
    // chance after the next person, until nobody left is active. Each is taken out of the list
    // before being looked at, so the loop ends.
    for (auto next = left.begin(); (next = std::ranges::find_if(left, isHere)) != left.end();) {
        const Somebody somebody = std::move(*next);
        left.erase(next);
        text += fmt::format("{:<10} {:<18} ", somebody.kind, somebody.name);
        // The camera gets time to return, so that each flight starts from the free view. Flight
        // then passes before Watch(), which keeps the approach out of the measurement.
        Island::Here().FreesView();
        Pass(Return);
        OfflineManager::Instance().Refresh(Now());  // the player is still there
        somebody.look();
        Pass(Flight);
        WorstMoment worst;
        const Look look = Watch(somebody, seconds, worst);
        // They get a row but enter no Summary, so they don't touch the verdict.
        if (!look.HasAny()) {
            text += "wasn't to be seen\n";
            continue;
        }
        text += fmt::format("{:5.0f}% {:5.0f}% {:5.0f}% {:7.2f} {:6.2f} {:5.0f}% {:6.1f} {}\n", 100 * look.Least(),
                            100 * look.Usual(), 100 * look.Short(), look.LongestHidden(), look.LongestWalled(),
                            100 * look.Face(), look.TurnsPerMinute(), worst.Save("looks-" + somebody.name));
        byKind[somebody.kind].Add(look);
        all.Add(look);
    }
    for (const auto& [kind, summary] : byKind) text += summary.ToText(kind);
    if (all.looks > 0) text += all.ToText("All");
    Island::Here().FreesView();
    Pass(Return);
    // Only a run over everybody is judged; with WHOM the table comes back whatever it says.
    if (words.size() < 2 && !all.IsGood()) return PlayResult::Failure("everybody to be seen", text);
    return PlayResult::Saying(text);
}
