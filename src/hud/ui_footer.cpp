/*
 * Keeps the footer's badges, locks and upgrade panels in step with the player's data. OnShow
 * starts a routine that counts, round after round, what can be raised, and hands the counts to the
 * large panel or to the small one, while the header is told when it has to make room. The badges
 * on the buttons are set apart from that, when the footer is shown or refreshed. The buttons lead
 * to other screens, and their locks get from OnCreate what they say while closed.
 */
#include "hud/ui_footer.h"

#include "actors/character_logic.h"
#include "bubbles/floating_ui.h"
#include "common/game_util.h"
#include "core/island.h"
#include "core/scene_controller.h"
#include "data/localization.h"
#include "data/signed_in.h"
#include "data/words.h"
#include "facilities/ui_create_facilities.h"
#include "hud/ui_footer_facilities_upgrade.h"
#include "hud/ui_footer_landscape_button.h"
#include "hud/ui_footer_locked_button.h"
#include "hud/ui_footer_simple_facilities_upgrade.h"
#include "hud/ui_header.h"
#include "photographs/ui_camera.h"
#include "player/child_container.h"
#include "player/facilities_container.h"
#include "player/item_container.h"
#include "player/npc_container.h"
#include "player/user_data.h"
#include "player/user_guides.h"
#include "player/user_population.h"
#include "player/whale_status_contanier.h"
#include "ui/news_mark.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UIFooter);

namespace {
// Seconds between two rounds of OnUpdate. It also sets the pace of a held button: one round raises
// the facility and the next chooses another, so there are about five levels a second.
constexpr float LooksEvery = 0.1f;

bool HasNew(std::initializer_list<std::string_view> types) {
    return std::ranges::any_of(types, [](std::string_view type) { return UserData::UserInventory->IsNew(type); });
}

// Whoever has built the hatchery waits only for hearts, and for a quiet moment.
std::string WhenFriendsCome() {
    constexpr int32_t KnocksSoonText = 20365, ForHeartsText = 20366;
    // An empty text makes the lock fall back on the toast of its template.
    if (!UserData::UserFacilities->HasType("Hatchery")) return {};
    if (UserData::UserChildren->HasBorn()) return Text(Words::OneMoment);
    if (CharacterLogic::CanPayInhabitant(UserData::TakenBeds())) return Text(KnocksSoonText);
    return GameUtil::Format(Text(ForHeartsText), GameUtil::BigInteger::GetUnit(UserData::GetCharacterCreateCost()));
}
}  // namespace

void UIFooter::OnCreate() {
    UIBase::OnCreate();
    const auto lockOf = [this](const char* button) { return &GetButton(button)->Need<UIFooterLockedButton>(); };
    // The locks keep functions, not texts, so the answer fits the moment of the tap.
    lockOf("Btn_Population")->m_later = &WhenFriendsCome;
    // At level 1 this is empty and the template's toast appears; from level 2 on the player is
    // asked to wait a moment.
    lockOf("Btn_Landscape")->m_later = [] { return UserData::Level > 1 ? Text(Words::OneMoment) : ""; };
    lockOf("Btn_Aquarium")->m_later = [] {
        return UserData::UserFacilities->HasType("Altar") ? Text(Words::OneMoment) : "";
    };
    AddWayOn<&UIFooter::OnPopulation>("Btn_Population");
    AddWayOn<&UIFooter::OnDecorating>("Btn_Decorating");
    AddWayOn<&UIFooter::OnAquarium>("Btn_Aquarium");
    AddWayOn<&UIFooter::OnLandscape>("Btn_Landscape");
    AddWayOn<&UIFooter::OnCamera>("Btn_Photo");
}

void UIFooter::OnShow() {
    UIBase::OnShow();
    SetNoti();
    // One loop at most may drive the panels: a second one would raise a held facility twice as
    // fast.
    m_update.Stop();
    m_update = StartRoutine(OnUpdate());
}

void UIFooter::OnRefresh() {
    UIBase::OnRefresh();
    SetNoti();
}

void UIFooter::Hide() {
    UIBase::Hide();
    // The next time the footer is shown, the panel chooses afresh instead of offering what was
    // best before.
    m_facilitiesUpgrade->Reset();
}

void UIFooter::ForgetUpgrade() {
    UIManager& screens = UIManager::Instance();
    // A footer that is not shown needs nothing, since Hide has dropped the choice already.
    if (screens.IsShowUI<UIFooter>()) screens.GetUI<UIFooter>()->m_facilitiesUpgrade->Reset();
}

void UIFooter::UnlockContent(GuideField field) { UIFooterLockedButton::Unlock(*Owner(), field); }

void UIFooter::SetNoti() {
    if (!UserData::IsInit()) return;
    m_landscapeButton->OnRefresh();
    // Both badges need a completed guide as well as something new, so nothing is announced before
    // its time.
    SetActive("Decorating_Noti",
              UserData::HasCompletedGuide(GuideField::WhaleLevelUp) && HasNew({"whale_color", "facilities_prop"}));
    SetActive("Aquarium_Noti",
              UserData::HasCompletedGuide(GuideField::AquaPet) && HasNew({"aquarium_pet", "aquarium_prop", "sound"}));
    SetPopulationNoti();
}

void UIFooter::SetPopulationNoti() {
    // A closed button counts as having no news, whatever is waiting. This is why a lock opens its
    // button before it refreshes the footer.
    const bool isOpen = GetButton("Btn_Population")->IsInteractable();
    NewsMark::Show(*this, "Pet_Noti", isOpen ? UserData::UserNpc->CountOnBadge() : 0, "PetCountText");
    NewsMark::Show(*this, "Population_Noti", isOpen ? CharacterLogic::CountPayableInhabitants() : 0,
                   "PopulationCountText");
}

// The large panel stands where the header has its two lower buttons.
void UIFooter::ShowUpgrade(bool shown) {
    m_facilitiesUpgrade->Owner()->SetActive(shown);
    UIManager& screens = UIManager::Instance();
    // This runs every round, so the header hears only of changes. While the header is not shown,
    // m_hasRoom keeps its old value, and a later round tries again.
    if (m_hasRoom == shown || !screens.IsShowUI<UIHeader>()) return;
    m_hasRoom = shown;
    // A panel 180 high asks for 200; 0 gives the room back.
    screens.GetUI<UIHeader>()->MakeRoom(shown ? m_facilitiesUpgrade->Need<Rect>().Size().y + 20 : 0);
}

// The two panels take turns: the large one while a facility can be raised.
Routine UIFooter::OnUpdate() {
    constexpr float ResizeSeconds = UIFooterSimpleFacilitiesUpgrade::ResizeSeconds;
    if (!UserData::IsInit()) co_return;
    UIFooterFacilitiesUpgrade& full = *m_facilitiesUpgrade;
    UIFooterSimpleFacilitiesUpgrade& simple = *m_facilitiesSimple;
    while (true) {
        const int32_t facilities = UserData::UserFacilities->AbleLevelUpCount();
        const int32_t workers = UserData::UserFacilities->AbleWorkerLevelUpCount();
        const int32_t skills = UserData::UserWhaleStatus->AbleStatusLevelUpCount();
        // Only facilities decide which panel stands here. Workers and skills are mere badges on
        // either of them.
        if (facilities == 0) {
            ShowUpgrade(false);
            if (!simple.IsShow()) {
                // The small panel starts at the size of the large one, so the change looks like
                // one panel shrinking.
                simple.OnShow(full.Need<Rect>().Size(), facilities, workers, skills);
                co_await Seconds{ResizeSeconds};
            }
            simple.Refresh(facilities, workers, skills);
        } else if (simple.IsShow()) {
            // The large panel appears only when the small one has grown to its size and gone. The
            // counts are captured by value, as they were before the animation.
            simple.OnHide([this, &full, facilities, workers, skills] {
                ShowUpgrade(true);
                full.Refresh(facilities, workers, skills);
            });
            // The small panel counts as shown until its animation ends. Without this wait the next
            // round would call OnHide again and start the growing over.
            co_await Seconds{ResizeSeconds};
        } else {
            ShowUpgrade(true);
            full.Refresh(facilities, workers, skills);
        }
        co_await Seconds{LooksEvery};
    }
}

SceneObject* UIFooter::WayToUpgrades() const {
    const auto buttonOf = [](const UIComponent& panel) { return panel.GetButton("Btn_More")->Owner(); };
    // The small panel is active until it has finished growing, so its button is the answer during
    // that time, too. Null is left for when neither panel is active.
    if (m_facilitiesSimple->IsShow()) return buttonOf(*m_facilitiesSimple);
    return m_facilitiesUpgrade->Owner()->IsActive() ? buttonOf(*m_facilitiesUpgrade) : nullptr;
}

SceneObject* UIFooter::WayToSkills() const {
    SceneObject* way = WayToUpgrades();
    // Without an active badge the button itself is the way, and null comes back only if there is
    // no button either.
    SceneObject* badge = way ? way->Find("WhaleLevelUp_Noti") : nullptr;
    return badge && badge->IsActive() ? badge : way;
}

void UIFooter::OnPopulation() {
    if (!UICreateFacilities::OpenIfMissing("Hatchery")) UIManager::Instance().ShowUI("UIPopulationManager");
}

void UIFooter::OnDecorating() {
    if (Island* island = Island::Instance()) island->OnWhaleDecorating();
}

void UIFooter::OnAquarium() { SceneController::Aquarium(); }

void UIFooter::OnLandscape() { SceneController::Landscape(); }

// Whoever would like a photograph comes first.
void UIFooter::OnCamera() {
    Island* island = Island::Instance();
    if (!island) return;
    // A camera button that is already out on the island takes the tap, and no second camera is
    // opened.
    if (island->m_cameraUI && island->m_cameraUI->Owner()->IsActive()) return island->m_cameraUI->OnClick();
    // What is switched off below is switched on again by this callback, so the two calls belong
    // together.
    UIManager::Instance().ShowUI<UICamera>(
        {.m_callback = WhileThere(island, [island] { island->SetSurroundings(true); })});
    island->SetSurroundings(false);
}
