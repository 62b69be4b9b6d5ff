/*
 * Sets off the shows of the island one by one and measures how well their heroes are seen.
 * AllMoments() lists them as pairs of closures, one that sets a show going and one that tidies up
 * after it. WatchMoments() calls begin(), lets Watch() follow the show until IsOver(), and then
 * calls end(), which has to come before the next begin() because the moments share the player's
 * records, the shells and the one camera. Watch() asks Hero() whom to look at and has Answer()
 * close the dialogs in between. One bad show fails the run.
 */
#include "plays/moments.h"

#include <algorithm>
#include <functional>
#include <utility>

#include <fmt/core.h>

#include "actors/character_logic.h"
#include "actors/character_manager.h"
#include "actors/child_model.h"
#include "actors/child_requests.h"
#include "actors/special_base_model.h"
#include "actors/special_create.h"
#include "common/tables/facility_rows.h"
#include "common/tables/inhabitant_rows.h"
#include "core/camera_manager.h"
#include "core/island.h"
#include "data/localization.h"
#include "engine/input.h"
#include "engine/picture/device.h"
#include "engine/scene_object.h"
#include "engine/time.h"
#include "facilities/facilities_base.h"
#include "facilities/growing_up.h"
#include "facilities/growth_spot.h"
#include "facilities/hatchery.h"
#include "facilities/nursery.h"
#include "hud/island_shows.h"
#include "net/server_sync_time.h"
#include "player/child_container.h"
#include "player/facilities_container.h"
#include "player/offline_manager.h"
#include "player/special_container.h"
#include "plays/look.h"
#include "plays/sight.h"
#include "shop/special_arrival.h"
#include "ui/ui_manager.h"
#include "workers/worker_base.h"

namespace {
// Some closures hold bare pointers or references to houses, shells and records, so a Moment
// mustn't outlive the island it was made from.
struct Moment {
    std::string kind;
    std::string name;
    std::function<void()> begin;  // as the game does when it has come
    // Learns and Born leave this as it is, so what they change stays for the moments after them.
    std::function<void()> end = [] {};
};

// Whose house is new, while all around it is as it was.
Moment Arrival(FacilitiesBase& house, const std::string& name) {
    // The record has to exist; AllMoments() comes here only with houses that aren't locked.
    FacilitiesData& record = *UserData::UserFacilities->Get(house.m_facilitiesId);
    return {"Arrives", name,
            [&house, &record] {
                // The record goes back to grade and level 1 first, so that Create() finds it as
                // that of a new house.
                record.GradeUp(1);
                record.LevelUp(1);
                house.Owner()->Need("Unlock").SetActive(false);
                house.Create();
            },
            [&house, &record, level = record.Level, grade = record.Grade] {
                // Both values were copied when the Moment was made, before begin() changed the
                // record: a house of level 12 and grade 3 gets just these back, and is refreshed
                // after that.
                record.LevelUp(level);
                record.GradeUp(grade);
                house.RefreshBlock();
                house.RefreshProp();
            }};
}

// A kind of which another one may be born. None where the island is full, or the player can't pay.
const DSCharacter* KindToCome() {
    // CanMoveIn() isn't asked about a particular kind, so the first one that may come settles the
    // answer and later ones needn't be tried.
    for (const DSCharacter& kind : TableDataManager::TableOf<DSCharacter>())
        if (CharacterLogic::MayCome(kind)) return CharacterLogic::CanMoveIn() ? &kind : nullptr;
    return nullptr;
}

void LetOneBeBorn(Hatchery& hatchery) {
    const DSCharacter* kind = KindToCome();
    if (!kind) return;
    // The child is created when the hatchery calls back with a name, hence the copy of the key in
    // the closure.
    hatchery.OnNewBorn(
        kind->Key(), [id = kind->Key()](const std::string& name) { return WebRequestAPI::CreateChild(id, name, {}); });
}

ChildData* ChildToGrow() {
    // Asked anew at each use, since a birth or an earlier moment changes the answer.
    for (ChildData& child : UserData::UserChildren->GetAll())
        if (!child.m_dummy && !child.m_growing) return &child;
    return nullptr;
}

// Chance chooses among the free shells, so the others are taken meanwhile.
Moment Growth(const Nursery& nursery, size_t place) {
    // Leaves out the shell at place: of three shells with place 1, the first and the third change
    // and the second stays free.
    const auto setOthers = [&nursery, place](GrowthSpot::Status status) {
        for (size_t i = 0; i < nursery.m_shells.size(); ++i)
            if (i != place) nursery.m_shells[i]->m_status = status;
    };
    return {"Grows", fmt::format("Shell{}", place + 1),
            [setOthers] {
                // Born behind the player's back.
                if (const DSCharacter* kind = ChildToGrow() ? nullptr : KindToCome()) {
                    // Asks for the child directly instead of through the hatchery, and lets frames
                    // pass until the answer has come.
                    const WebTask birth = WebRequestAPI::CreateChild(kind->Key(), "Momo", {});
                    while (!birth.IsOver()) PassFrame();
                    // The birth may have failed, so a child is searched for again instead of being
                    // taken for granted.
                    if (const ChildData* child = ChildToGrow())
                        CharacterManager::Instance().Get<ChildModel>(child->Key)->SetUnseen(false);
                }
                // Has to come before Begin(), which picks the shell: with the others marked, the
                // one at place is left.
                setOthers(GrowthSpot::Status::Performing);
                if (ChildData* child = ChildToGrow()) GrowingUp::Begin(*child, true);
            },
            [setOthers] { setOthers(GrowthSpot::Status::None); }};
}

// Who isn't there yet is bought, and gone again once they were seen.
Moment Visit(const DSSpecial& visitor) {
    return {"Visits", Localization::GetText(visitor.Title_),
            [id = visitor.Key()] {
                WelcomeSpecial({{id, "1"}});
                Pass(0.1f);  // until no message is in the way
            },
            [id = visitor.Key()] {
                // The body may not be there, hence the test. Nobody whom the player already had is
                // removed, because AllMoments() lists only visitors who are missing.
                if (const SpecialBaseModel* body = SpecialBaseModel::Find(id)) body->Owner()->DestroyNow();
                UserData::UserSpecial->Remove(id);
            }};
}

std::vector<Moment> AllMoments() {
    std::vector<Moment> all;
    for (const SceneObject* each : Island::Here().Houses()) {
        auto* house = each->Get<FacilitiesBase>();
        if (!house || house->IsLock() || !house->Worker()) continue;
        // Both moments of a house go by the name of its worker, so WHOM can pick the two together.
        const std::string name = Localization::GetText<DSFacilities_Worker>(house->Worker()->m_workerID, "Title_");
        all.push_back({"Learns", name, [house] { house->WorkerLevelUp(); }});
        all.push_back(Arrival(*house, name));
    }
    if (auto* hatchery = Island::Here().GetFacilities<Hatchery>(); hatchery && !hatchery->IsLock())
        all.push_back({"Born", "Child", [hatchery] { LetOneBeBorn(*hatchery); }});
    if (const auto* nursery = Island::Here().GetFacilities<Nursery>(); nursery && !nursery->IsLock())
        for (size_t i = 0; i < nursery->m_shells.size(); ++i) all.push_back(Growth(*nursery, i));
    for (const DSSpecial& visitor : TableDataManager::TableOf<DSSpecial>())
        if (!UserData::UserSpecial->Has(visitor.Key())) all.push_back(Visit(visitor));
    return all;
}

// Whom the show is about: of a shell, whoever has come out; and then, a newborn at whom the camera looks. The seed of a
// visitor is wider than any picture, so it's they who count.
const SceneObject* Hero() {
    const GameCamera3D& camera = *CameraManager::Instance().m_worldCamera;
    // A null answer lets Watch() keep its former hero. A parent with SpecialCreate leads to that,
    // and so does a free camera without a hero.
    if (const SceneObject* hero = camera.Hero()) {
        if (hero->Parent() && hero->Parent()->Get<SpecialCreate>()) return nullptr;
        const auto* shell = hero->Get<GrowthSpot>();
        return shell && !shell->m_pairTargets.empty() ? shell->m_pairTargets.front()->Owner() : hero;
    }
    if (camera.IsTaken())
        for (const ChildModel* child : CharacterManager::Instance().GetAll<ChildModel>(false))
            if (child->AI()->IsFocused()) return child->Owner();
    return nullptr;
}

bool IsOver() {
    // All four have to hold: a show may be awaited without playing yet, or be through while a
    // screen or the camera's way back still belongs to it.
    return !IslandShows::IsAnyAwaited() && !IslandShows::IsPlaying() && UIManager::Instance().IsViewFree() &&
           CameraManager::Instance().m_worldCamera->IsFlyingFreely();
}

bool IsAsked() {
    const UIManager& screens = UIManager::Instance();
    // While UICoroutineSkip or UIFirstLook is open, nothing is answered, even if another popup is
    // there too.
    return screens.HasPopup() && !screens.IsShowUI<class UICoroutineSkip>() && !screens.IsShowUI<class UIFirstLook>();
}

// Reads a dialog, and leaves it by its golden button or by the way back.
void Answer() {
    constexpr float Reading = 0.5f, Closing = 0.3f;
    Pass(Reading);
    // Where a dialog is still open after this, be it the same or another, the view is freed
    // instead. The waits here, 0.8 seconds together, don't go into the Look.
    Input::FeedStroke({.key = Input::Key::Enter});
    Pass(Closing);
    if (IsAsked()) Island::Here().FreesView();
}

// From when its hero is there until the camera leaves, without the dialogs between. Looks on more often while one sees
// little.
Look Watch(WorstMoment& worst) {
    constexpr int Seldom = 12, Often = 3;
    constexpr double Longest = 60;
    Look look;
    Ref<const SceneObject> hero;
    // Gives what begin() set off two frames to get going, since the loop below ends at once where
    // IsOver() holds.
    PassFrame();
    PassFrame();
    for (const double end = Time::Now() + Longest; !IsOver() && Time::Now() < end;) {
        if (IsAsked()) {
            Answer();
            continue;
        }
        // The last known hero stays while Hero() names none, so a short gap doesn't end the
        // measuring.
        if (const SceneObject* another = Hero()) hero = another;
        const bool isThere = hero && CameraManager::Instance().m_worldCamera->IsTaken();
        // Does without the wall, which spares the third picture that Sight::Of() would take.
        const std::optional<Sight> sight = isThere ? Sight::Of(*hero, false) : std::nullopt;
        if (sight) worst.Note(sight->body);
        const double begin = Time::Now();
        // With 0.6 of the body seen, twelve frames pass until the next look, with 0.4 three.
        // Without a sight it is three as well, so a hero who appears is noticed soon. The wait
        // stops with the show, which keeps the time after it out of the last look.
        for (int frame = sight && sight->body >= Look::Half ? Seldom : Often; frame > 0 && !IsOver(); --frame)
            PassFrame();
        if (sight) look.Add(*sight, static_cast<float>(Time::Now() - begin));
    }
    return look;
}

// What the game promises.
bool IsGood(const Look& look) {
    // A longer gap than the 0.3 seconds in looks.cpp. A moment without any look fails here,
    // whereas looks.cpp leaves such people out of its verdict.
    constexpr float Blink = 0.5f;
    return look.HasAny() && look.Average() >= Look::Enough && look.LongestHidden() <= Blink + Time::Tolerance;
}
}  // namespace

PlayResult WatchMoments(std::span<const std::string> words) {
    if (words.size() > 1) return PlayResult::Failure("moments or moments WHOM", "a line that I don't understand");
    if (!Island::Instance()) return PlayResult::Failure("the island", "another scene");
    if (!Device::IsOpen() && !Device::Open(Device::Size(), false, ""))
        return PlayResult::Failure("a picture", "this machine can't draw");

    std::string text =
        fmt::format("{:<10} {:<18} {:>7} {:>7} {:>6} {:>8}\n", "", "", "seconds", "average", "least", "< 1/2 s");
    // The whole list is made before the first moment begins, so grades, levels and who is missing
    // are those from before the run.
    std::vector<Moment> moments = AllMoments();
    if (!words.empty())
        std::erase_if(moments, [&](const Moment& each) { return words[0] != each.kind && words[0] != each.name; });
    // Without this an empty list would pass, as isGood starts out true.
    if (moments.empty()) return PlayResult::Failure("somebody whose moment may come", "nobody");
    bool isGood = true;
    for (const Moment& moment : moments) {
        OfflineManager::Instance().Refresh(Now());  // the player is still there
        WorstMoment worst;
        // end() follows whatever Watch() has seen, even if that was nothing.
        moment.begin();
        const Look look = Watch(worst);
        moment.end();
        text += fmt::format("{:<10} {:<18} ", moment.kind, moment.name);
        text += look.HasAny() ? fmt::format("{:7.1f} {:6.0f}% {:5.0f}% {:8.2f}", look.Seconds(), 100 * look.Average(),
                                            100 * look.Least(), look.LongestHidden())
                              : "wasn't to be seen";
        // A picture is saved for bad moments alone, while looks.cpp saves one for each person
        // seen.
        if (!IsGood(look)) {
            isGood = false;
            text += " " + worst.Save(fmt::format("moments-{}-{}", moment.kind, moment.name));
        }
        text += '\n';
    }
    return isGood ? PlayResult::Saying(text) : PlayResult::Failure("everybody to be seen in their moment", text);
}
