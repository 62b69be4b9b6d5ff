/*
 * Keeps objects only for the indices that touch the window and reuses them as it moves. Fill does
 * the work: it releases what has left the window, asks the provider through Show for what has come
 * in, then places all that show. The provider calls NewItem, which takes a spare object or clones
 * a template. m_offset is the scroll state that the rest is worked out from; subclasses turn
 * indices into places along it.
 */
#include "engine/interface/recycling_view.h"

#include "engine/clone.h"
#include "engine/interface/interface.h"
#include "engine/interface/rect.h"
#include "engine/log.h"
#include "engine/scene_object.h"
#include "engine/world.h"

void RecyclingView::OnCreate() {
    ScrollView::OnCreate();
    if (!m_content) {
        Log::Error("{} has no rectangle \"Content\" for its items", Owner()->Name());
        return;
    }
    SceneObject* shelf = Owner()->Find("Items");
    if (!shelf) shelf = m_content->Owner();
    for (SceneObject* each : shelf->Children()) {
        m_templates.push_back(each);
        each->SetActive(false);
    }
}

// No window has a size of -1, so the next OnLateFrame fills again. That makes up for calls to Fill
// that were turned away while the object was inactive.
void RecyclingView::OnEnable() { m_filledWindow = glm::vec2(-1); }

void RecyclingView::Begin(int count, Provider provider) {
    m_provider = std::move(provider);
    SetCount(count);
}

bool RecyclingView::Holds(int index) const {
    return m_count == Endless ? index >= m_firstIndex && index <= m_lastIndex : index >= 0 && index < m_count;
}

// Without a spare of the same index, the last match in m_spare wins, the one released most
// recently. With spares 3, 7 and 9 of this template, filling 7 takes 7 and filling 12 takes 9.
// m_made lets Show find the object even when the provider throws later on.
SceneObject* RecyclingView::NewItem(std::string_view templateName) {
    // The one that showed this index before is best: what it plays or holds goes on.
    auto spare = m_spare.end();
    for (auto it = m_spare.begin(); it != m_spare.end(); ++it)
        if (it->object && it->templateName == templateName) {
            spare = it;
            if (it->index == m_filling) break;
        }
    if (spare != m_spare.end()) {
        SceneObject* object = spare->object.Get();
        m_madeFrom = spare->templateName;
        m_spare.erase(spare);
        object->SetActive(true);
        m_made = object;
        return object;
    }
    for (const Ref<SceneObject>& original : m_templates)
        if (original && original->Name() == templateName) {
            SceneObject* object = Clone(*original, m_content->Owner());
            object->SetActive(true);
            // Kept as a view only, so it is taken from the template and not from the argument,
            // which may end with the call.
            m_madeFrom = original->Name();
            m_made = object;
            return object;
        }
    Lacks(fmt::format("item template \"{}\"", templateName));
}

void RecyclingView::Lacks(std::string_view what) const {
    throw std::runtime_error(fmt::format("{} has no {}", Owner()->Name(), what));
}

void RecyclingView::SetCount(int count, Scroll scroll) {
    m_count = std::max(count, Endless);
    scroll == Scroll::Keep ? KeepExtents() : ForgetExtents();
    // Before Redraw, or the provider would be asked for items at the old place first. The MoveTo
    // below then stops any movement and goes to where this kind of list really starts.
    if (scroll == Scroll::ToStart) m_offset = 0;
    Redraw();
    if (scroll == Scroll::ToStart) MoveTo(0);
}

// The object stays active here. Fill turns off what is still spare at its end, so one that is
// reused at once isn't switched off and on.
void RecyclingView::Release(size_t shown) {
    m_spare.push_back(m_shown[shown]);
    m_shown.erase(m_shown.begin() + static_cast<ptrdiff_t>(shown));
}

void RecyclingView::Redraw() {
    // The provider may have more to give now, so the ends that an endless list found are
    // forgotten.
    m_firstIndex = INT_MIN;
    m_lastIndex = INT_MAX;
    while (!m_shown.empty()) Release(m_shown.size() - 1);
    Fill();
}

void RecyclingView::Redraw(int index) {
    for (size_t i = 0; i < m_shown.size(); ++i)
        if (m_shown[i].index == index) {
            Release(i);
            break;
        }
    Fill();
}

// Keeps m_shown sorted by index, which its binary search needs. False means that there is no
// object for that index.
bool RecyclingView::Show(int index) {
    const auto at = std::lower_bound(m_shown.begin(), m_shown.end(), index,
                                     [](const Item& item, int wanted) { return item.index < wanted; });
    if (at != m_shown.end() && at->index == index && at->object) return true;
    const ptrdiff_t place = at - m_shown.begin();
    m_filling = index;
    m_made = nullptr;
    SceneObject* object = nullptr;
    bool isFilled = false;
    // isFilled is set only once the provider has returned, which tells a null answer from a call
    // that was cut short.
    World::Try(this, "an item", [&] { object = m_provider(index), isFilled = true; });
    if (!isFilled) object = m_made.Get();  // as far as it got, and isn't tried again whenever the list moves
    if (!object) return false;
    m_shown.insert(m_shown.begin() + place, {index, m_madeFrom, object});
    if (Rect* rect = object->Get<Rect>()) {
        // What grows above the window must not push away what the player looks at.
        const bool isAbove = StartOf(index) < m_offset && m_count != Endless;
        // Say the offset is 400 and an item at 380, taken for 100, turns out to be 150. The next
        // one moves from 480 to 530 and the offset to 450, so it still shows at 80.
        const double grown = Measure(index, *rect);
        if (isAbove) m_offset += grown;
    }
    return true;
}

void RecyclingView::Fill() {
    // m_isFilling turns away a provider that causes another Fill from within this one.
    if (!m_provider || !m_content || m_isFilling || !Owner()->IsActive()) return;
    m_isFilling = true;
    m_filledWindow = WindowSize();
    const auto drop = [this](auto isGone) {
        // Backwards, because Release erases from m_shown.
        for (size_t i = m_shown.size(); i-- > 0;)
            if (isGone(m_shown[i])) Release(i);
    };
    const double window = Window();
    // Dropped before new ones are asked for, so that these can reuse them. With an offset of 250,
    // a window of 300 and items of 100, indices 2 to 5 stay.
    drop([&](const Item& item) {
        return !Holds(item.index) || StartOf(item.index) >= m_offset + window ||
               StartOf(item.index) + ExtentOf(item.index) <= m_offset;
    });
    if (m_count != 0) {
        // Upwards, so that an item that turns out shorter than thought brings the next one in.
        int index = IndexAt(m_offset);
        // The start is asked for anew each time, since Show may have learned a size and moved
        // m_offset. In an endless list, null at -3 makes -2 the first index and the walk goes on;
        // null at 8 makes 7 the last and ends it.
        for (; Holds(index) && StartOf(index) < m_offset + window; ++index)
            if (!Show(index) && m_count == Endless) {
                (index < 0 ? m_firstIndex : m_lastIndex) = index < 0 ? index + 1 : index - 1;
                if (index >= 0) break;
            }
    }
    // Only after the loop, as sizes learned there can move items that were already shown.
    for (const Item& item : m_shown)
        if (Rect* rect = item.object ? item.object->Get<Rect>() : nullptr) Place(item.index, *rect);
    for (const Item& item : m_spare)
        if (item.object) item.object->SetActive(false);
    m_isFilling = false;
}

SceneObject* RecyclingView::ItemAt(int index) const {
    for (const Item& item : m_shown)
        if (item.index == index) return item.object.Get();
    return nullptr;
}

std::optional<int> RecyclingView::IndexOf(const SceneObject* object) const {
    for (const Item& item : m_shown)
        if (object && item.object && object->IsBelow(item.object.Get())) return item.index;
    return std::nullopt;
}

std::vector<SceneObject*> RecyclingView::ShownItems() const {
    std::vector<SceneObject*> items;
    for (const Item& item : m_shown)
        if (item.object) items.push_back(item.object.Get());
    return items;
}

void RecyclingView::MoveTo(int index, float behind) {
    StopMovement();
    if (Window() <= 0) Interface::Refresh();  // it has just come, and isn't laid out yet
    const int last = m_count == Endless ? index : std::clamp(index, 0, std::max(0, m_count - 1));
    // Filling may teach the true size of items on the way, so it aims twice.
    for (int i = 0; i < 2; ++i) {
        // The inner max keeps the bounds of clamp in order when MostOffset is below LeastOffset.
        const double aim = std::clamp(OffsetToShow(last, behind), LeastOffset(), std::max(LeastOffset(), MostOffset()));
        if (aim == m_offset) break;
        m_offset = aim;
        Fill();
    }
}

void RecyclingView::SetPadding(const glm::vec4& leftTopRightBottom) {
    m_padding = leftTopRightBottom;
    Fill();
}

// ScrollView drags, glides and wheels through this pair. An offset of 300 reads as (0, 300), as
// (0, -300) when running upwards and as (-300, 0) when horizontal.
glm::vec2 RecyclingView::Position() const { return Onwards() * static_cast<float>(m_offset); }
void RecyclingView::SetPosition(glm::vec2 position) {
    // The step is added, so that an endless list stays exact however far it has run.
    m_offset += glm::dot(position - Position(), Onwards());
    Fill();
}

glm::vec2 RecyclingView::Overshoot(glm::vec2 position) const {
    const double offset = glm::dot(position, Onwards());
    return Onwards() * static_cast<float>(std::clamp(offset, LeastOffset(), MostOffset()) - offset);
}

glm::vec2 RecyclingView::NormalizedPosition() const {
    const double hidden = EndOfAll() - Window();
    const float share = hidden > 0 ? static_cast<float>(m_offset / hidden) : 0;
    // Vertically 1 is the top, so a list that runs down turns its share round: 150 of 600 hidden
    // units gives 0.75.
    return m_horizontal ? glm::vec2(share, 1) : glm::vec2(0, m_upwards ? share : 1 - share);
}
void RecyclingView::SetNormalizedPosition(glm::vec2 position) {
    StopMovement();
    m_offset = MostOffset() * (m_horizontal ? position.x : m_upwards ? position.y : 1 - position.y);
    Fill();
}
glm::vec2 RecyclingView::ContentSize(float) const {
    glm::vec2 size(-1);
    if (m_count != Endless) size[Axis()] = static_cast<float>(EndOfAll());
    return size;
}
glm::vec2 RecyclingView::VisibleShare() const {
    glm::vec2 share(1);
    if (EndOfAll() > Window()) share[Axis()] = static_cast<float>(Window() / EndOfAll());
    return share;
}

void RecyclingView::OnLateFrame() {
    ScrollView::OnLateFrame();
    if (m_count != 0 && Window() <= 0) Interface::Refresh();  // a group may decide how large the window is
    if (m_filledWindow != WindowSize()) Fill();
}
