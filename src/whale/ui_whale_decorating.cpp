/*
 * Runs the screen on which the whale is dyed and things are placed on its brow. It has two modes,
 * the list and the editor, and SetEditorMode switches buttons and camera between them. A tap on a
 * thing leads through OnTapParts to placing or picking it, then to Edit; OnConfirm and OnPop both
 * lead back through EndEditing. The colour worn and the things placed live in
 * UserData::UserWhaleDeco, which the lists read anew at each Fill, and OnClose saves them. At most
 * one flight to the brow is pending, in m_placing, and whatever leads elsewhere stops it.
 */
#include "whale/ui_whale_decorating.h"

#include "common/account/guide_field.h"
#include "common/tables/game_define.h"
#include "common/tables/whale_rows.h"
#include "core/camera_manager.h"
#include "core/island.h"
#include "data/localization.h"
#include "engine/interface/recycling_grid.h"
#include "engine/scene_object.h"
#include "engine/time.h"
#include "facilities/store.h"
#include "hud/whale_name.h"
#include "photographs/ui_camera.h"
#include "player/item_container.h"
#include "player/user_data.h"
#include "player/user_guides.h"
#include "player/whale_deco.h"
#include "tutorial/guide.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"
#include "whale/blowhole.h"
#include "whale/prop_editor.h"
#include "whale/ui_whale_resources_popup.h"
#include "whale/ui_whale_selectable_deco_slot.h"
#include "whale/whale_prop_agent.h"
#include "whale/whale_prop_slot.h"
#include "whale/whale_skin.h"
#include "whale/whale_wardrobe.h"

REGISTER_SCREEN(UIWhaleDecorating);

namespace {
using WhaleWardrobe::CommonParts;

GameCamera3D& Eye() { return *CameraManager::Instance().m_worldCamera; }
}  // namespace

void UIWhaleDecorating::Open() {
    Island* island = Island::Instance();
    auto* blowhole = island ? island->GetFacilities<Blowhole>() : nullptr;
    if (!blowhole || !Store::LeavesForSomebody()) return;
    // Whoever comes here alone once the whale has a name isn't led here.
    if (!UserData::NickName.empty() && !UserData::HasCompletedGuide(GuideField::NickName))
        Guide::Complete(GuideField::NickName);
    island->SetSurroundings(false);
    // The blowhole stands for the whale here: the skin is found among its parents, the
    // surroundings to dye among the children of the island.
    UIManager::Instance().ShowUI<UIWhaleDecorating>({
        .m_model = blowhole,
        .m_skin = blowhole->Owner()->GetInParents<WhaleSkin>(),
        .m_environments = island->Owner()->GetAllInChildren<WhaleSkinEnvironment>(true),
    });
}

void UIWhaleDecorating::OnCreate() {
    UIBase::OnCreate();
    using Self = UIWhaleDecorating;
    AddWayOn<&Self::OnClose>("Btn_Close");
    // Whoever goes on while the camera flies to where a thing will stand has changed their mind.
    const auto leadsOn = [this](std::string_view button, std::string name, std::function<void()> action) {
        AddWayOn(button, {std::move(name), this, [this, action = std::move(action)] {
                              m_placing.Stop();
                              action();
                          }});
    };
    leadsOn("Tab_Color", "OnShowColor", [this] { OnShowColor(); });
    leadsOn("Tab_CommonParts", "OnShowParts", [this] { OnShowParts(CommonParts); });
    leadsOn("Tab_TextParts", "OnShowParts", [this] { OnShowParts(WhaleWardrobe::TextParts); });
    leadsOn("Btn_More", "OnShowMoreList", [this] { OnShowMoreList(); });
    leadsOn("Btn_Camera", "OnCamera", [this] { OnCamera(); });
    AddClickListener<&Self::OnPop>("Btn_Delete");
    AddClickListener<&Self::OnConfirm>("Btn_Confirm");
    m_editorUI = GetInChildren<PropEditorUI>(true);
    m_editorMenuUI = GetInChildren<PropEditorMenuUI>(true);
    m_loopGridView->Begin(0, [this](int index) { return OnGetItemByIndex(index); });
}

void UIWhaleDecorating::OnShow() {
    UIBase::OnShow();
    // Read before all else, since the colliders, the camera and the dyeing below need the model
    // and the skin. Without an argument those of the last opening stay.
    if (const auto opened = GetArgument<UIArgument>()) {
        m_model = opened->m_model;
        m_skin = opened->m_skin;
        m_environments.assign(opened->m_environments.begin(), opened->m_environments.end());
    }
    SetColliders(true);
    if (m_model) m_model->Pause();
    SetEditorMode(false);
    OnShowColor();
    SetText("NickName", WhaleName());
    WhaleWardrobe::TellOfPowers(*this);
    WhaleWardrobe::MarkNew(*this);
    if (IsGuideDue() && Guide::MayBegin()) StartDecoratingGuide();
}

void UIWhaleDecorating::OnRefresh() {
    Fill(RecyclingView::Scroll::Keep);
    WhaleWardrobe::MarkNew(*this);
}

void UIWhaleDecorating::SetEditorMode(bool on) {
    ForgetPresses();  // of what isn't there any more
    m_editorUI->Owner()->SetActive(on);
    m_editorMenuUI->Owner()->SetActive(on);
    for (const char* name : {"Btn_Confirm", "Btn_Delete"}) SetActive(name, on);
    for (const char* name : {"ScrollRect", "Btn_Close", "Btn_Camera"}) SetActive(name, !on);
    // Without a model only the buttons change, as there is nothing to point the camera at.
    if (!m_model) return;
    if (!on) return LookAtFace();
    const auto [nearest, farthest] =
        std::pair(GameDefine::WhaleDecoratingEditorRange.x, GameDefine::WhaleDecoratingEditorRange.y);
    // The camera follows this object of its own and not the prop, so that a drag doesn't pull the
    // picture along. It is made once and used again for later edits.
    if (!m_view) m_view = SceneObject::Create("View", &*m_model->m_editingPivot);
    Eye().OnFocusing(&*m_view, nearest, farthest);
}

// From before the whale, and far enough to see all of its head above the list.
void UIWhaleDecorating::LookAtFace() {
    constexpr float Farthest = 115;
    SceneObject& brow = *m_model->m_editingPivot;
    Eye().OnFocusing(&brow, GameDefine::WhaleDecoratingRange.x, Farthest);
    Eye().ApproachFrom(brow.Forward());
}

// The brow is wider than the picture: the camera goes along with the thing, whenever it has been let go. Above the
// island it looks down steeply, or else it would end among the houses.
void UIWhaleDecorating::OnLateFrame() {
    constexpr float Speed = 4;
    const SceneObject* thing = m_editorUI->Owner()->IsActive() ? m_editorUI->Resting() : nullptr;
    if (!thing || !m_view) return;
    // The share of the remaining way to go in this frame: 0.2 at 0.05 seconds. The cap keeps a
    // frame longer than a quarter of a second from shooting past the goal.
    const float share = std::min(1.0f, Speed * Time::Delta());
    SceneObject& eye = *Eye().Owner();
    const glm::vec3 way = eye.Position() - m_view->Position(), ahead = m_model->m_editingPivot->Forward();
    // How far the camera is behind the view, against the level direction of the brow; negative
    // when it is in front. The brow must not point straight up or down, or there would be no level
    // direction to normalize.
    const float inland = -glm::dot(way, glm::normalize(glm::vec3(ahead.x, 0, ahead.z)));
    // Lifts the camera until it is at least as high above the view as it is behind it, which is 45
    // degrees. At 30 behind and 10 above, 20 are lacking, and a share of 0.2 lifts it by 4. This
    // step never lowers it.
    eye.SetPosition(eye.Position() + glm::vec3(0, std::max(0.0f, inland - way.y) * share, 0));
    m_view->SetPosition(glm::mix(m_view->Position(), thing->Position(), share));
}

// --- The lists

void UIWhaleDecorating::OnShowColor() { ShowList(ListType::Color); }

void UIWhaleDecorating::SetPartsTab() { OnShowParts(CommonParts); }

void UIWhaleDecorating::OnShowParts(const std::string& group) {
    // Set before ShowList, which reads the group both for the tab and for the items.
    m_selectedParts = group;
    ShowList(ListType::Parts);
}

void UIWhaleDecorating::ShowList(ListType type) {
    m_listType = type;
    // The tab of the shown list can't be pressed again. With another group of parts on show, the
    // tab of the common ones stays open to a press.
    GetButton("Tab_Color")->SetInteractable(type != ListType::Color);
    GetButton("Tab_CommonParts")->SetInteractable(type != ListType::Parts || m_selectedParts != CommonParts);
    // A colour that was only tried on goes when a list is chosen.
    ShowWorn();
    Fill(RecyclingView::Scroll::ToStart);
}

void UIWhaleDecorating::Fill(RecyclingView::Scroll scroll) {
    const bool isColor = m_listType == ListType::Color;
    // Replaced before the count is set, because the cells look up their keys here by index.
    m_datas = WhaleWardrobe::Owned(isColor ? WhaleWardrobe::Colors() : WhaleWardrobe::Parts(m_selectedParts));
    m_loopGridView->SetCount(static_cast<int>(m_datas.size()), scroll);
    m_textList["EmptyText"]->Owner()->SetActive(m_datas.empty());
}

SceneObject* UIWhaleDecorating::OnGetItemByIndex(int index) {
    if (index < 0 || index >= static_cast<int>(m_datas.size())) return nullptr;
    const int32_t key = m_datas[static_cast<size_t>(index)];
    auto* cell = m_loopGridView->NewItem<UIWhaleSelectableDecoSlot>("UIFacilitiesSelectableDecoSlot");
    if (m_listType == ListType::Color) {
        cell->Set(key, [this](int32_t colour) { OnEquipColor(colour); });
        // The worn colour is marked in its cell; a tap on that one takes it off, as OnEquipColor
        // then wears 0.
        cell->SetEquipped(UserData::UserWhaleDeco->m_skinID == key);
    } else {
        cell->Set(key, [this](int32_t thing) { OnTapParts(thing); });
    }
    return cell->Owner();
}

void UIWhaleDecorating::OnShowMoreList() {
    using List = UIWhaleResourcesPopup::ListType;
    if (m_listType == ListType::None) return;
    // The popup gets the list that is shown now and calls back with the one to show next, which
    // also refills this screen.
    UIManager::Instance().ShowUI<UIWhaleResourcesPopup>({
        .m_listType = m_listType == ListType::Parts ? List::Parts : List::Color,
        .m_group = m_selectedParts,
        .m_onChangedValue =
            [this](List list, const std::string& group) { list == List::Parts ? OnShowParts(group) : OnShowColor(); },
    });
}

// --- Things upon the whale

void UIWhaleDecorating::OnTapParts(int32_t key) {
    const auto& placed = UserData::UserWhaleDeco->m_datas;
    // With three owned and two placed, a tap places the third; with all three placed, it edits the
    // first of them.
    if (UserData::UserInventory->GetCount(key) > placed.Count(key)) return OnSelectParts(key);
    if (const PropData* first = placed.First(key)) OnSelectParts(std::string(first->m_guid));
}

void UIWhaleDecorating::OnSelectParts(int32_t key) {
    if (const auto* prop = TableDataManager::GetData<DSWhale_Prop>(key)) OnEquipParts(*prop);
}

void UIWhaleDecorating::OnSelectParts(const std::string& guid) {
    if (!m_model || IsClosing()) return;
    if (const ActiveProp* prop = m_model->m_propAgent->m_activeProps.ByGuid(guid)) Edit(*prop);
}

void UIWhaleDecorating::OnEquipParts(const DSWhale_Prop& prop) {
    m_placing.Stop();
    // Tries at once, from where the camera is now. Only when that finds no place does the camera
    // fly to the brow for a second try.
    if (m_model && !IsClosing() && !Place(prop)) m_placing = StartRoutine(PlaceOnBrow(&prop));
}

bool UIWhaleDecorating::Place(const DSWhale_Prop& prop) {
    return m_model->SetProp(prop, [this](const ActiveProp& placed) {
        // The thing moves to its free place first, so that the editor opens with the handle beside
        // where it ends up.
        FindRoom(placed);
        Edit(placed);
    });
}

// Beside what stands there already, and beside the blowhole. The more stand there, the closer together.
void UIWhaleDecorating::FindRoom(const ActiveProp& placed) {
    // Each step is tried 7 apart first and then 4.5 apart, after the spot where the thing already
    // is. The step {-1, 1} at 7 means 7 against the right of the brow and 7 along `ahead`; no step
    // goes the other way along `ahead`.
    constexpr float Width = 4;
    constexpr glm::vec2 Steps[]{{1, 0}, {-1, 0}, {0, 1}, {1, 1},  {-1, 1}, {2, 0}, {-2, 0},
                                {2, 1}, {-2, 1}, {0, 2}, {1, 2},  {-1, 2}, {2, 2}, {-2, 2},
                                {3, 0}, {-3, 0}, {3, 1}, {-3, 1}, {0, 3},  {1, 3}, {-1, 3}};
    WhalePropAgent& agent = *m_model->m_propAgent;
    const glm::vec3 here = placed.m_tf->Position();
    std::vector<glm::vec3> taken = agent.m_activeProps.Places(&*placed.m_tf), places{here};
    taken.push_back(m_model->Owner()->Position());
    const glm::vec3 aside = m_model->m_editingPivot->Right(), ahead = glm::cross(aside, glm::vec3(0, 1, 0));
    for (const float apart : {7.0f, 4.5f})
        for (const glm::vec2& step : Steps) places.push_back(here + apart * (step.x * aside + step.y * ahead));
    // Moves the thing itself to the spot and reads back where it came to stand, so that room is
    // judged by true places and not by points beside the skin.
    const auto onSkin = [&](const glm::vec3& place) {
        agent.TranslateProp(placed, place);
        return placed.m_tf->Position();
    };
    // The view is lazy: the thing hops from spot to spot while the search goes on, and stays at
    // the last one tried. Hence the last move to the place that was chosen.
    agent.TranslateProp(placed, *::FindRoom(places | std::views::transform(onSkin), taken, Width));
}

// From here nothing can stand where the camera looks, so it flies round to where something can.
Routine UIWhaleDecorating::PlaceOnBrow(const DSWhale_Prop* prop) {
    LookAtFace();
    // Waits as long as the camera takes to get there, since the second try depends on where it
    // looks. A Stop of m_placing in the meantime calls the try off.
    co_await Seconds{Eye().m_focusPlayDt};
    // A second failure ends in the list; on success Edit has already opened the editor.
    if (!Place(*prop)) SetEditorMode(false);
}

void UIWhaleDecorating::Edit(const ActiveProp& prop) {
    m_placing.Stop();
    SetEditorMode(true);
    m_editorMenuUI->Set(prop);
    // The editor gets a lookup and no record, so that each save finds the record as it is then.
    // Init also saves and lets go of a thing that was still being edited.
    m_editorUI->Init(prop, [](const std::string& guid) { return UserData::UserWhaleDeco->FindProp(guid); });
    m_loopGridView->Redraw();
}

void UIWhaleDecorating::OnConfirm() { EndEditing(); }

void UIWhaleDecorating::OnPop() {
    const std::string guid = m_editorUI->OnRemoveProp();
    // The object is already destroyed by now; with its guid the agent forgets the rest.
    if (m_model) m_model->m_propAgent->Remove(guid);
    EndEditing();
}

void UIWhaleDecorating::EndEditing() {
    // Closing writes the last state into the record, so it comes before the agent and the list are
    // refreshed.
    m_editorUI->OnClose();
    SetEditorMode(false);
    if (m_model) m_model->m_propAgent->Refresh();
    OnRefresh();
}

void UIWhaleDecorating::OnUnEquipParts(int32_t key) {
    const PropData* first = UserData::UserWhaleDeco->m_datas.First(key);
    if (!first || !m_model) return;
    // The editor lets go first, as the thing to be taken off may be the very one it holds.
    m_editorUI->OnClose();
    SetEditorMode(false);
    m_model->m_propAgent->Remove(first->m_guid);
    m_loopGridView->Redraw();
}

bool UIWhaleDecorating::HasEquip(const std::string& guid) const { return UserData::UserWhaleDeco->FindProp(guid); }

void UIWhaleDecorating::SetColliders(bool on) {
    if (!m_model) return;
    // On from OnShow until Hide, for the things that stand there at that moment.
    for (auto* thing : m_model->m_propAgent->Owner()->GetAllInChildren<WhalePropSlot>()) thing->SetCollider(on);
}

// --- Colours

void UIWhaleDecorating::OnEquipColor(int32_t key) { Wear(key == UserData::UserWhaleDeco->m_skinID ? 0 : key); }

void UIWhaleDecorating::OnUnEquipColor(int32_t /*key*/) { Wear(0); }

void UIWhaleDecorating::Wear(int32_t colour) {
    // Changes the record in memory alone; OnClose saves it. The dye and the marks in the cells
    // both follow from this value, so it is set before them.
    UserData::UserWhaleDeco->m_skinID = colour;
    ShowWorn();
    m_loopGridView->Redraw();
}

void UIWhaleDecorating::OnSelectColor(int32_t key) {
    // A key without a row brings back the whale's own colour, and this is how 0 works.
    if (const auto* color = RowOf<DSWhale_Color>(key))
        SetColor(*color);
    else
        ResetColor();
}

void UIWhaleDecorating::ShowWorn() { OnSelectColor(UserData::UserWhaleDeco->m_skinID); }

void UIWhaleDecorating::SetColor(const DSWhale_Color& color) {
    // Skin and surroundings may be gone by the time a colour changes, so each is checked.
    if (m_skin) m_skin->SetColor(color);
    for (const auto& sea : m_environments)
        if (sea) sea->SetColor(color);
}

void UIWhaleDecorating::ResetColor() {
    if (m_skin) m_skin->ResetColor();
    for (const auto& sea : m_environments)
        if (sea) sea->ResetColor();
}

// --- The ways out

void UIWhaleDecorating::OnCamera() {
    // This screen is only out of sight while the camera screen is up, not hidden: Hide would end
    // the try-on and switch the colliders off. The callback shows it again.
    UIManager::Instance().ShowUI<UICamera>({
        .m_hideCharacterVisibleToggle = true,
        .m_callback = WhileThere(this, [this] { SetSeen(true); }),
    });
    SetSeen(false);
}

// In the middle of an edit there is no button for it.
bool UIWhaleDecorating::AndroidFunc_GoBack() {
    if (!UIBase::AndroidFunc_GoBack()) OnClose();
    return true;
}

void UIWhaleDecorating::OnClose() {
    m_editorUI->OnClose();  // a thing in the middle of an edit stays as it is
    // The editor has written its record by now, and Hide checks the inventory, so both come before
    // the save.
    Hide();
    UserData::Save();
    // Ends the pause that OnShow began.
    if (m_model) m_model->Play();
    if (Island* island = Island::Instance()) island->OnResetCamera();
}

void UIWhaleDecorating::Hide() {
    UIBase::Hide();
    m_placing.Stop();
    SetColliders(false);
    UserData::UserInventory->Check("whale_color");
    if (!IsGuideDue()) UserData::UserInventory->Check("facilities_prop");  // or else it would never come
    // Leaves the whale in what it wears, not in a colour that was tried on.
    ShowWorn();
}

// --- The guide

bool UIWhaleDecorating::IsGuideDue() {
    return !UserData::HasCompletedGuide(GuideField::Decorating) && UserData::UserInventory->IsNew("facilities_prop");
}

void UIWhaleDecorating::StartDecoratingGuide() {
    constexpr int32_t ChooseText = 10051, PlaceText = 10052;
    if (Guide::IsUnderWay("Decorating")) return;
    // Copied into the steps below, since they are asked long after this function has returned.
    const auto isEdited = [this] { return m_editorUI->Owner()->IsActive(); };
    Guide guide("Decorating");
    guide.TakeTurn([this] { return IsShow(); });
    // Each step pairs what it shows with the condition that ends it: first the list of parts
    // opens, then a thing is being edited, then the edit is over.
    guide.Step(
        [this] {
            Guide::PointAt(*GetButton("Tab_CommonParts")->Owner());
            Guide::Say(ChooseText, Guide::Place::Toast_Top, Guide::Until::Hushed);
        },
        [this] { return m_listType == ListType::Parts; });
    guide.Step(
        [this] {
            m_loopGridView->SetEnabled(false);  // nothing moves the thing away from its frame
            Guide::PointAt(*Ref(m_loopGridView->ItemAt(0)));
        },
        isEdited);
    guide.Step(
        [] {
            UIManager::Instance().Hide<class UIHighlight>();
            Guide::Say(PlaceText, Guide::Place::Toast_Top, Guide::Until::Hushed);
        },
        [isEdited] { return !isEdited(); });
    // Undoes the second step, which switched the grid off; without it the list would stay stuck.
    guide.Finally([this] { m_loopGridView->SetEnabled(true); });
    guide.Start([] {
        Guide::Hush();
        // From here on IsGuideDue is false, so the guide doesn't begin again and Hide checks the
        // things as well.
        Guide::Complete(GuideField::Decorating);
        Guide::EndWithPages("Tutorial_Guide22");
    });
}
