/*
 * Brings a child into the world as a chain of routines. OnNewBorn starts Birth, which takes the
 * stage, has GiveName ask the player for a name, hands that name to the callback and then lets the
 * newborns be looked at. The name travels through m_editingChildName: it is emptied before the
 * birth, filled by the editor's button and awaited in between. Newborns not seen by then are left
 * to AwaitPlayer, which waits for a free player. The first Play puts up the bubble and starts the
 * guide that points at it.
 */
#include "facilities/hatchery.h"

#include "actors/character_logic.h"
#include "actors/island_stage.h"
#include "bubbles/floating_ui.h"
#include "common/tables/inhabitant_rows.h"
#include "core/camera_manager.h"
#include "core/island.h"
#include "data/localization.h"
#include "data/words.h"
#include "engine/input.h"
#include "engine/operation.h"
#include "engine/scene_object.h"
#include "facilities/ui_first_look.h"
#include "hud/island_shows.h"
#include "player/child_container.h"
#include "player/npc_container.h"
#include "player/user_guides.h"
#include "residents_ui/ui_population_manager.h"
#include "tutorial/guide.h"
#include "ui/screen_lock.h"
#include "ui/ui_manager.h"
#include "ui/ui_text_editor_popup.h"

REGISTER_COMPONENT(Hatchery);
REGISTER_OPERATION(Hatchery, OpenNicknameEditor);

namespace {
constexpr std::string_view BirthClip = "NewBorn";
constexpr int32_t NewChildText = 708, WhatNameText = 711, KnockingText = 10029;
}  // namespace

void Hatchery::OnCreate() {
    WorkingFacility::OnCreate();
    if (m_seed) m_seed->SetActive(false);
}

void Hatchery::Play() {
    // The bubble has to come before the guide, whose first step points at it.
    if (!m_isPlayed) {
        m_floatingUI = FloatingUI::Get(FloatingUI::Hatchery, Island::Instance()->WorldSpaceCanvas());
        m_floatingUI->Active(Owner()->Find("UIFunctionTarget"));
        m_floatingUI->SetCallBack([this] { OnFunction(); });
        Island::Instance()->Refresh();
        StartCreateChildGuide();
        ShowNewborns();  // who came while the player was elsewhere
    }
    WorkingFacility::Play();
}

void Hatchery::OnUpdate(float /*dt*/) {
    // There is no bubble until Play has fetched one.
    if (m_floatingUI)
        m_floatingUI->Owner()->SetActive(CharacterLogic::CanMoveIn() || UserData::UserNpc->AbleToCreateAndLevelUp());
}

void Hatchery::OnNewBorn(int32_t characterID, std::function<WebTask(const std::string& name)> callback) {
    // GiveName takes any name that isn't empty for the player's answer, so one left from an
    // earlier birth would pass at once.
    m_editingChildName.clear();
    IslandShows::GiveStage(StartRoutine(Birth(characterID, std::move(callback))));
}

Routine Hatchery::Birth(int32_t characterID, std::function<WebTask(const std::string& name)> callback) {
    constexpr float PromiseSeconds = 0.6f;  // at least, from the name to the child
    // Stays like this when there is no callback, so neither the look nor the wait after it is held
    // up.
    std::function<bool()> isAwaited = [] { return false; };
    {
        // The stage lives only in this block, so it is gone before the clip is rewound and the
        // rest of the request is waited for.
        IslandStage stage(
            {.view = Owner()->Find("ViewPoint"), .hero = Owner()->Find("SeedBed"), .isEmpty = true, .fliesHome = true});
        co_await GiveName(characterID);
        // The callback is called here, once, while the lambda is made; the predicate then only
        // asks whether that task is over.
        if (callback) isAwaited = [birth = callback(m_editingChildName)] { return !birth.IsOver(); };
        {
            const ScreenLock lock = ScreenLock::Take();
            // Runs alongside the request: a reply after 0.4 seconds still waits for the 0.6, while
            // one after 2 seconds loses nothing by it.
            co_await Seconds{PromiseSeconds};
        }
        co_await LookAtNewborns(&stage, isAwaited);
        co_await stage.Leave();
    }
    RewindClip(BirthClip);
    // A player who left early may be ahead of the reply. AwaitPlayer ends as soon as there is
    // nobody to see, so it must not start before the child is there.
    co_await Until([isAwaited] { return !isAwaited(); });
    ShowNewborns();
}

Routine Hatchery::GiveName(int32_t characterID) {
    ScreenLock lock = ScreenLock::Take();
    if (m_seed) m_seed->SetActive(true);
    // Has to be set before the editor opens, which offers it as the default text.
    m_defaultChildName = CharacterLogic::SuggestName(*TableDataManager::GetData<DSCharacter>(characterID));
    // The clip opens the editor itself. Where no clip runs, nobody would, and the wait below would
    // never end.
    if (BeginClip(BirthClip) <= 0) OpenNicknameEditor();
    co_await Until([] { return UIManager::Instance().IsShowUI<UITextEditorPopup>(); });
    // Lets go of the screen, which was locked up to here, so that the player can type.
    lock = {};
    co_await Until([this] { return !m_editingChildName.empty(); });
    if (m_seed) m_seed->SetActive(false);
    UIFirstLook::Stir(*Owner()->Find("SeedBed"));
}

void Hatchery::ShowNewborns() {
    // One routine is enough: its loop also finds those who come while it runs.
    if (!m_firstLooks) IslandShows::GiveStage(m_firstLooks = StartRoutine(AwaitPlayer()));
}

Routine Hatchery::AwaitPlayer() {
    const auto isFree = [] {
        return UIManager::Instance().IsViewFree() && Input::Touches().empty() &&
               CameraManager::Instance().m_worldCamera->IsFlyingFreely();
    };
    // The continue below still passes through NextFrame, so a busy player is asked about again
    // once a frame.
    for (; UIFirstLook::IsAnyToSee(); co_await NextFrame{}) {  // somebody may come while the player leaves another
        if (!isFree()) continue;
        IslandStage stage({.fliesHome = true});
        // Nobody further is expected here, so the look is over with those who are already there.
        co_await LookAtNewborns(&stage, [] { return false; });
        co_await stage.Leave();
    }
}

Routine Hatchery::LookAtNewborns(IslandStage* stage, std::function<bool()> isAnyToCome) {
    return UIFirstLook::AtNewborns(stage, Ref(Owner()->Find("SeedBed")), Ref(Owner()->Find("Landing")),
                                   std::move(isAnyToCome));
}

void Hatchery::OpenNicknameEditor() {
    UIManager::Instance().ShowUI<UITextEditorPopup>({
        .m_type = UITextEditorPopup::PopupType::OK,
        .m_header = Text(NewChildText),
        .m_title = Text(WhatNameText),
        .m_desc = Text(Words::ChangingItCosts),
        .m_defaultText = m_defaultChildName,
        .m_modify =
            [self = Ref(this)](const std::string& name) {
                UIManager::Instance().Hide<UITextEditorPopup>();
                // This is what GiveName waits for. The popup may outlast the hatchery, hence the
                // check.
                if (self) self->m_editingChildName = name;
            },
        .m_positiveBtnText = Text(Words::Ok),
    });
}

void Hatchery::StartCreateChildGuide() {
    if (UserData::HasCompletedGuide(GuideField::CreateChild)) return;
    Guide guide("CreateChild");
    const auto isThere = [] { return UserData::UserChildren->HasBorn(); };
    // A child that is already born also gives the guide its turn; its step then does nothing and
    // is over at once, and the guide goes straight to its end.
    guide.TakeTurnOnIsland([isThere] { return CharacterLogic::CanMoveIn() || isThere(); });
    guide.Step(
        [this, isThere] {
            if (isThere()) return;
            CameraManager::Instance().m_worldCamera->OnFixedCamera(
                &*Island::Instance()->m_cameraPositions["NavHatcheryCameraPosition"]);
            Guide::PointAt(*m_floatingUI->Owner());
            Guide::Say(KnockingText, Guide::Place::Toast_Bottom, Guide::Until::Hushed);
        },
        [isThere] { return isThere() || UIManager::Instance().IsShowUI<UIPopulationManager>(); });
    // Gives back the camera that the step has fixed on the hatchery.
    guide.Finally([] { CameraManager::Instance().m_worldCamera->OnFocusing(nullptr, 0, 0); });
    guide.Start([isThere] {
        // With a child there, nothing is left to teach. Otherwise this guide ends, and the
        // population screen goes on with its own.
        if (isThere()) return UIPopulationManager::EndCreateChildGuide();
        Guide::Hush();
        Guide::End();
        Ref(UIManager::Instance().GetUI<UIPopulationManager>())->StartCreateChildGuide();
    });
}
