/*
 * Runs a waiter's round: he stands at the counter until a seat is taken, fetches the tray, serves,
 * and takes the tray away again. The guest is looked up afresh at each stage, since a seat can
 * empty while he walks. Serve and the seat talk through flags: he sets m_take, and the seat's
 * m_drink lets him go on.
 */
#include "workers/cafe_worker.h"

#include "activities/cafe_spot.h"
#include "actors/character_anim.h"
#include "engine/scene_object.h"

REGISTER_COMPONENT(CafeWorker);

namespace {
using State = CharacterAnimationState;

constexpr State PlainWalk = State::Event4, Look = State::Event3, PutDown = State::Event2, TakeBack = State::Event1;
constexpr float FetchSeconds = 5;  // from the counter to where the cups are, or back
}  // namespace

void CafeWorker::OnCreate() {
    WorkerBase::OnCreate();
    m_servingPoint = Mark("ServingPoint");
    m_dish = Owner()->Find("PT_TR_01");
    m_cup = Owner()->Find("Cup");
    m_animation->m_stateNames = {{State::Walk, {{"NP_BA_00_Walk", 10000}}}, {State::Turn, {{"NP_BA_00_Turn", 10000}}},
                                 {State::Idle, {{"MN_BS_00_Idle", 10000}}}, {TakeBack, {{"NP_BA_00_PutOn", 10000}}},
                                 {PutDown, {{"NP_BA_00_PutDown", 10000}}},  {Look, {{"MN_BS_00_Look", 10000}}},
                                 {PlainWalk, {{"MN_BS_00_Walk", 10000}}}};
    PlayAnimation(State::Idle, false);
}

void CafeWorker::PlayAnimation(State state, bool fade) {
    // Looking, putting down and taking back play once; the rest loop for as long as he stands,
    // walks or turns.
    const bool isEndless = state == State::Idle || state == State::Walk || state == State::Turn || state == PlainWalk;
    m_animation->Play(state, fade, isEndless);
}

CafeSpot* CafeWorker::WaitingGuest() const {
    // The order of m_spots decides, not who sat down first; seats that are gone are passed over.
    const auto guest = std::ranges::find_if(m_spots, [](const Ref<CafeSpot>& spot) { return spot && spot->m_sit; });
    return guest == m_spots.end() ? nullptr : guest->Get();
}

glm::vec3 CafeWorker::WayTo(const CafeSpot& guest) const {
    return guest.Owner()->Position() - m_controller->Position();
}

void CafeWorker::ShowTray(bool isShown) {
    m_dish->SetActive(isShown);
    m_cup->SetActive(isShown);
}

Routine CafeWorker::OnUpdate() {
    while (true) {
        ShowTray(false);
        co_await GoToCounter(PlainWalk, FetchSeconds);
        PlayAnimation(State::Idle, true);
        co_await Until([this] { return WaitingGuest() != nullptr; });
        // OnTurn gives the seconds that the turn takes, and waiting them out keeps the look from
        // starting too early.
        if (const CafeSpot* guest = WaitingGuest()) co_await Seconds{OnTurn(WayTo(*guest))};
        co_await OnAnimation(Look);
        co_await OnMove(m_pivot, PlainWalk, FetchSeconds);
        ShowTray(true);
        co_await GoToCounter(State::Walk, FetchSeconds);
        if (CafeSpot* guest = WaitingGuest()) co_await Serve(guest);  // who may have been called away meanwhile
        // Whether or not anyone was served, he carries the tray off, and it vanishes only at the
        // start of the next round.
        co_await OnMove(m_pivot, State::Walk, FetchSeconds);
    }
}

Routine CafeWorker::GoToCounter(State walk, float seconds) {
    co_await OnMove(m_servingPoint->Position(), walk, seconds);
    // The walk may leave him facing any way, so he finally takes the direction of the serving
    // point.
    co_await Seconds{OnTurn(m_servingPoint->Forward())};
}

Routine CafeWorker::Serve(Ref<CafeSpot> guest) {
    // One unit short of the guest, on the straight line from where he is now: with a guest 4 units
    // off he stops after 3. He must not already stand on the guest's place, as a way of no length
    // has no direction.
    const glm::vec3 way = WayTo(*guest), beside = guest->Owner()->Position() - glm::normalize(way);
    const float distance = glm::distance(m_controller->Position(), beside);
    // The distance doubles as the time, so he walks one unit a second: 3 units take 3 seconds, and
    // as many back.
    co_await OnMove(beside, State::Walk, distance);
    m_cup->SetActive(false);
    co_await OnAnimation(PutDown);
    guest->m_take = true;
    // The guest may vanish during the wait; an empty reference ends it too, or he would stand
    // there for good.
    co_await Until([guest] { return !guest || guest->m_drink; });
    co_await OnAnimation(TakeBack);
    m_cup->SetActive(true);
    co_await GoToCounter(State::Walk, distance);
}
