/*
 * Runs the album of inhabitant kinds and helper kinds, two recycling views of which the tab shows
 * one. The views ask CharacterAt and NpcAt for a cell whenever they need one, and the index is the
 * row's place in its table. A new child goes from the slot's button through CreateCharacter and a
 * question to LetItBeBorn, where the hatchery asks for a name before the request is sent. The
 * guide leads the player along that same path, and EndCreateChildGuide records that it is done.
 */
#include "residents_ui/ui_population_manager.h"

#include "actors/character_logic.h"
#include "actors/character_manager.h"
#include "actors/child_requests.h"
#include "common/game_util.h"
#include "common/tables/inhabitant_rows.h"
#include "core/island.h"
#include "data/localization.h"
#include "data/words.h"
#include "events/play_gift_model.h"
#include "facilities/hatchery.h"
#include "facilities/ui_create_facilities.h"
#include "hud/ui_footer.h"
#include "player/child_container.h"
#include "player/facilities_container.h"
#include "player/item_container.h"
#include "player/npc_container.h"
#include "player/user_guides.h"
#include "player/user_population.h"
#include "residents_ui/ui_character_book_mark_popup.h"
#include "residents_ui/ui_npc_level_up_popup.h"
#include "residents_ui/ui_population_slot.h"
#include "tutorial/guide.h"
#include "tutorial/tutorial_requests.h"
#include "ui/news_mark.h"
#include "ui/price_tag.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"
#include "ui/ui_message_popup.h"

REGISTER_SCREEN(UIPopulationManager);

namespace {
constexpr int32_t NewChildText = 24, WelcomeText = 25, IslandFullText = 20019;

std::string Of(int32_t count, int32_t limit) { return std::to_string(count) + "/" + std::to_string(limit); }

void Tell(int32_t text) { UIMessagePopup::Tell({.m_titleText = Text(Words::Notice), .m_messageText = Text(text)}); }

// The child is asked for only once it has a name.
void LetItBeBorn(int32_t characterID, const BigInt& cost) {
    // The stock is looked at after the player has said yes, since it may have changed while the
    // question was open. Too little of it brings a notice and leaves the album open.
    if (!UserData::UserInventory->Have(CharacterManager::Instance().CharacterUnlockItemID, cost))
        return Tell(Words::NotEnoughYet);
    UIManager::Instance().Hide<UIPopulationManager>();
    Island* island = Island::Instance();
    auto* hatchery = island ? island->GetFacilities<Hatchery>() : nullptr;
    if (!hatchery) return;
    // The cost is held by value, so the request carries the amount the player agreed to, even if
    // the price has moved on while a name was being chosen.
    hatchery->OnNewBorn(characterID, [characterID, cost](const std::string& name) {
        return WebRequestAPI::CreateChild(characterID, name, {}, cost);
    });
}
}  // namespace

void UIPopulationManager::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UIPopulationManager::OnCollection>("Btn_Collection");
    AddClickListener<&UIPopulationManager::Hide>("Btn_Close");
    AddClickListener("Tab_Character", "SetItems", [this] { SetItems(TabType::Character); });
    AddClickListener("Tab_Npc", "SetItems", [this] { SetItems(TabType::Npc); });
    // Both views begin with no rows; SetItems gives them their count once a tab is chosen.
    m_loopGridView->Begin(0, [this](int index) { return NpcAt(index); });
    m_loopListView->Begin(0, [this](int index) { return CharacterAt(index); });
}

void UIPopulationManager::Show() {
    UIBase::Show();
    SetCounts();
    // Showing the album starts at the inhabitants, whichever tab was open last, while OnRefresh
    // keeps the tab and redraws just its view.
    SetItems(TabType::Character);
}

void UIPopulationManager::OnRefresh() {
    UIBase::OnRefresh();
    SetCounts();
    (m_tabType == TabType::Npc ? m_loopGridView : m_loopListView)->Redraw();
}

void UIPopulationManager::SetCounts() {
    const NpcContainer& npcs = *UserData::UserNpc;
    NewsMark::Show(*this, "Pet_Noti", npcs.CountOnBadge(), "PetCountText");
    NewsMark::Show(*this, "Population_Noti", CharacterLogic::CountPayableInhabitants(), "PopulationNotiCountText");
    SetText("PopulationCountText", Of(UserData::TakenBeds(), UserData::UserPopulation->GetPopulationCount()));
    // The egg and the price go away once no kind has room for one more.
    const bool isMissingSomebody =
        std::ranges::any_of(TableDataManager::TableOf<DSCharacter>(), &CharacterLogic::HasRoom);
    for (const char* name : {"Egg", "Price"}) SetActive(name, isMissingSomebody);
    GetImage("Price")->Need<PriceTag>().Set(CharacterManager::Instance().CharacterUnlockItemID,
                                            UserData::GetCharacterCreateCost());
    // Both sums run over the helpers in the player's container: one with 2 of 5 and another with 1
    // of 3 give "3/8".
    int32_t count = 0, most = 0;
    for (const NpcData& npc : npcs.GetAll()) {
        count += npc.m_count;
        most += npc.m_maxCount;
    }
    SetText("NpcCountText", Of(count, most));
}

// The button of the open tab can't be pressed, so the two buttons always stand in opposite states.
// Only the view being shown gets a new count; the hidden one gets its own when its tab is opened.
void UIPopulationManager::SetItems(TabType tabType) {
    m_tabType = tabType;
    const bool isNpc = tabType == TabType::Npc;
    m_loopListView->Owner()->SetActive(!isNpc);
    m_loopGridView->Owner()->SetActive(isNpc);
    SetActive("PopulationInfo", !isNpc);
    SetActive("NpcInfo", isNpc);
    GetButton("Tab_Character")->SetInteractable(isNpc);
    GetButton("Tab_Npc")->SetInteractable(!isNpc);
    const auto count = [](const auto& table) { return static_cast<int>(table.size()); };
    if (isNpc)
        m_loopGridView->SetCount(count(TableDataManager::TableOf<DSNpc>()));
    else
        m_loopListView->SetCount(count(TableDataManager::TableOf<DSCharacter>()));
}

SceneObject* UIPopulationManager::CharacterAt(int index) {
    const DSCharacter& row = TableDataManager::TableOf<DSCharacter>()[static_cast<size_t>(index)];
    // Whether the kind's facility is there decides which of two slot layouts is taken. A locked
    // one gets no action, only the text on how to unlock it.
    const bool isOpen = UserData::UserFacilities->Has(row.UnlockFacilitesID);
    auto* slot = m_loopListView->NewItem<UIPopulationSlot>(isOpen ? "UIPopulationSlot" : "UIPopulationLockSlot");
    if (isOpen)
        slot->Set(row, [this, id = row.Key()] { CreateCharacter(id); });
    else
        slot->SetLock(row);
    return slot->Owner();
}

SceneObject* UIPopulationManager::NpcAt(int index) {
    const DSNpc& row = TableDataManager::TableOf<DSNpc>()[static_cast<size_t>(index)];
    const bool isOwned = UserData::UserNpc->Has(row.Key());
    auto* slot = m_loopGridView->NewItem<UIPopulationSlot>(isOwned ? "UIPopulationSlot" : "UIPopulationLockSlot");
    // Unlike a locked inhabitant, a helper not yet owned can be opened too. The callback refers to
    // the table's own row, not to a copy, so the table must stay in place as long as the slot may
    // be clicked.
    slot->Set(row, [&row] { UIManager::Instance().ShowUI<UINpcLevelUpPopup>({.m_data = &row}); });
    return slot->Owner();
}

// The checks go from what is missing on the island to what the player lacks: a missing hatchery or
// one still to be shown closes the album, a lack of beds is only told and leaves it open. The
// items themselves are counted later, in LetItBeBorn.
void UIPopulationManager::CreateCharacter(int32_t characterID) {
    if (UICreateFacilities::OpenIfMissing("Hatchery")) return Hide();
    const Island* island = Island::Instance();
    const auto* hatchery = island ? island->GetFacilities<Hatchery>() : nullptr;
    if (hatchery && !hatchery->m_isPlayed) return Hide();  // the house is still to be shown
    if (!UserData::HasFreeBed()) return Tell(IslandFullText);
    // Taken once, so that the question and the later payment speak of the same amount.
    const BigInt cost = UserData::GetCharacterCreateCost();
    UIMessagePopup::Ask({.m_titleText = Text(NewChildText),
                         .m_messageText = GameUtil::Format(Text(WelcomeText), GameUtil::BigInteger::GetUnit(cost)),
                         .m_positive = [characterID, cost] { LetItBeBorn(characterID, cost); }});
}

void UIPopulationManager::OnCollection() {
    // The album makes way first, and the other popup's callback brings it back.
    Hide();
    UIManager::Instance().ShowUI<UICharacterBookMarkPopup>(
        {.m_callback = [] { UIManager::Instance().ShowUI<UIPopulationManager>(); }});
}

// It goes on while the screen is hidden, until the child is there.
void UIPopulationManager::StartCreateChildGuide() {
    Guide guide("CreateChild");
    guide.GoOnWith(*this);
    // A quick finger opens the screen once more, with other rows.
    const auto row = [this]() -> SceneObject* {
        // The first open slot on view is looked up anew each time, because the cells are recycled.
        // "UIPopulationLockSlot" doesn't begin with this name, so locked rows are passed over;
        // with no open one there is nothing to point at.
        for (SceneObject* each : m_loopListView->ShownItems())
            if (each->Name().starts_with("UIPopulationSlot")) return each->Find("Btn_Action");
        return nullptr;
    };
    // The list is held still while the finger points at one of its rows. The step ends when the
    // message popup is up.
    guide.Step([this] { m_loopListView->SetEnabled(false); },
               Guide::PointingUntil(row, [] { return UIManager::Instance().IsShowUI<UIMessagePopup>(); }));
    guide.Step(
        [this] {
            // The list may move again now that the question covers it. This step ends when the
            // popup closes, whatever the answer was; the birth itself is awaited in the next one.
            m_loopListView->SetEnabled(true);
            Guide::PointAt(*Ref(Ref(UIManager::Instance().GetUI<UIMessagePopup>())->Owner()->Find("PositiveBtn")));
        },
        [] { return !UIManager::Instance().IsShowUI<UIMessagePopup>(); });
    guide.Step(&Guide::Hush, [] { return UserData::UserChildren->HasBorn(); });
    guide.AwaitReturn();
    // The guide may end while its first step still has the list switched off, which would leave it
    // stuck.
    guide.Finally([this] { m_loopListView->SetEnabled(true); });
    guide.Start(&EndCreateChildGuide);
}

void UIPopulationManager::EndCreateChildGuide() {
    constexpr auto Done = GuideField::CreateChild;
    // The bit is added to those of the other guides and set before the pages open, so the guide
    // counts as done on this device while the player is still reading. The server is told in the
    // callback.
    UserData::CompletedGuideField |= static_cast<int32_t>(Done);
    Guide::EndWithPages("Tutorial_Guide9", [] {
        PlayGiftModel::BringForward();
        WebRequestAPI::CompleteGuide(static_cast<int32_t>(Done));
        UIManager& screens = UIManager::Instance();
        // The footer may not be on screen at this moment.
        if (screens.IsShowUI<UIFooter>()) screens.GetUI<UIFooter>()->UnlockContent(Done);
    });
}
