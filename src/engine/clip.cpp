/*
 * Reads clips from text and samples their tracks. Clip::Read hands the text line by line to a
 * reader that writes straight into the clip, where a key belongs to the track opened last. The
 * first mistake ends the reading and leaves the clip half filled, and the loader turns it into an
 * exception. ClipTrack::Sample relies on what the reading has ensured: at least one key, ascending
 * times and the same count of numbers for each key.
 */
#include "engine/clip.h"

#include "engine/ease.h"
#include "engine/resources.h"
#include "engine/words.h"

namespace {
// Reads a clip line by line. What a line means follows from its indent and its first word.
class ClipReader {
public:
    explicit ClipReader(Clip& clip) : m_clip(clip) {}

    // Answers what is wrong with the line, or nothing.
    std::string ReadLine(std::string_view line) {
        const std::vector<Word> words = SplitWords(line);
        if (words.empty()) return {};
        if (line.front() == ' ' || line.front() == '\t') return ReadKey(line, words);
        const std::string& first = words[0].text;
        if (first == "length") return ReadLength(words);
        if (first == "wrap") return ReadWrap(words);
        // The order of these tests decides: an object named "length", "wrap" or like a number
        // cannot begin a track line, since its line is taken for something else first.
        if (float time = 0; ReadNumber(first, time)) return ReadEvent(time, words);
        return ReadTrack(words);
    }

private:
    // A negative length is refused also because Clip::Read uses -1 for a length that was not
    // given.
    std::string ReadLength(const std::vector<Word>& words) {
        if (words.size() != 2 || !ReadNumber(words[1].text, m_clip.length) || m_clip.length < 0)
            return "expected length and its seconds";
        return {};
    }

    std::string ReadWrap(const std::vector<Word>& words) {
        static constexpr std::string_view names[] = {"once", "loop", "pingpong", "clamp"};
        const auto* found = words.size() == 2 ? std::ranges::find(names, words[1].text) : std::end(names);
        if (found == std::end(names)) return "expected wrap and one of once, loop, pingpong, clamp";
        // The place in the list is the value of the enum, so both must keep the same order:
        // "pingpong" is at 2, as is Wrap::PingPong.
        m_clip.wrap = static_cast<Wrap>(found - names);
        return {};
    }

    std::string ReadEvent(float time, const std::vector<Word>& words) {
        if (words.size() < 3 || words.size() > 4 || words[1].text != "call")
            return "expected a time, call, an operation and perhaps its argument";
        // Inserting behind events of the same time keeps the list ascending, which LastTime relies
        // on, and leaves simultaneous events in the order of the file.
        const auto after = std::ranges::upper_bound(m_clip.events, time, {}, &ClipEvent::time);
        m_clip.events.insert(after, {time, words[2].text, words.size() == 4 ? words[3].text : ""});
        return {};
    }

    std::string ReadTrack(const std::vector<Word>& words) {
        static constexpr std::string_view ways[] = {"linear", "step", "smooth"};
        // Without a third word this points at the first way, linear. With a wrong number of words
        // it does so too, and the count is refused below. The order must match ClipTrack::Between.
        const auto* way = words.size() == 3 ? std::ranges::find(ways, words[2].text) : ways;
        if (words.size() < 2 || words.size() > 3 || way == std::end(ways))
            return "expected an object (. for the player's own), a property and perhaps linear, step or smooth";
        ClipTrack& track = m_clip.tracks.emplace_back();
        track.target = words[0].text == "." ? "" : words[0].text;
        track.property = words[1].text;
        track.between = static_cast<ClipTrack::Between>(way - ways);
        track.width = 0;  // the first key tells
        return {};
    }

    std::string ReadKey(std::string_view line, const std::vector<Word>& words) {
        if (m_clip.tracks.empty()) return "expected an object and a property above the first key";
        ClipTrack& track = m_clip.tracks.back();
        float time = 0;
        if (words.size() < 2 || !ReadNumber(words[0].text, time)) return "expected a time and a value";
        // Equal times are allowed and make a jump: of two keys at 0.5, Sample takes the later one
        // from 0.5 on.
        if (!track.times.empty() && time < track.times.back()) return "expected the keys in the order of their times";

        // The value is cut from the raw line because its spaces split it into several words: "0.5
        // 0, 40, 0 # up" leaves "0, 40, 0". The trimming also removes the \r of Windows line ends.
        std::string_view text = line.substr(words[1].begin);
        text = text.substr(0, text.find(" #"));
        text = text.substr(0, text.find_last_not_of(" \t\r") + 1);
        const int width = static_cast<int>(std::ranges::count(text, ',')) + 1;
        const bool isRotation = track.property == "rotation";
        // The three properties of the object take 3 numbers, whatever the track holds. For others
        // the first key sets the width and later keys must match it.
        const int expected = isRotation || track.property == "position" || track.property == "scale" ? 3
                             : track.width > 0                                                       ? track.width
                                                                                                     : width;
        std::array<float, 4> value{};
        // The test against 4 must come before ReadNumbers, as the span would otherwise reach
        // beyond the array.
        if (width != expected || width > 4 || !ReadNumbers(text, std::span(value).first(static_cast<size_t>(width))))
            return "expected " + std::to_string(expected) + " numbers with commas between them";
        track.width = width;
        // Written as three angles but kept as a quaternion, so a rotation track has width 4 while
        // its lines go on having 3 numbers.
        if (isRotation) {
            glm::quat turn;
            TextForm<glm::quat>::Read(text, turn);
            value = {turn.x, turn.y, turn.z, turn.w};
            track.width = 4;
        }
        track.times.push_back(time);
        // The values lie flat: key i begins at i * width.
        track.values.insert(track.values.end(), value.begin(), value.begin() + track.width);
        return {};
    }

    Clip& m_clip;
};

[[maybe_unused]] const bool s_loads = Resources::AddLoader<Clip>({".clip"}, [](Resources::File& file) {
    auto clip = std::make_unique<Clip>();
    std::string mistake;
    if (!Clip::Read(file.bytes, *clip, mistake)) throw std::runtime_error(mistake);
    // Without a slash rfind gives npos, and npos + 1 is 0, so the whole path becomes the name.
    clip->name = file.path.substr(file.path.rfind('/') + 1);
    return clip;
});
}  // namespace

bool Clip::Read(std::string_view text, Clip& clip, std::string& mistake) {
    clip = {};
    clip.length = -1;
    ClipReader reader(clip);
    for (int number = 1; !text.empty(); ++number) {
        // The last line may lack its newline; then it reaches to the end of the text.
        const size_t end = std::min(text.find('\n'), text.size());
        if (const std::string wrong = reader.ReadLine(text.substr(0, end)); !wrong.empty()) {
            mistake = "line " + std::to_string(number) + ": " + wrong;
            return false;
        }
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    // A track without keys must not get through: Sample takes times.size() - 1, which wraps around
    // for an empty list.
    for (const ClipTrack& track : clip.tracks)
        if (track.times.empty()) {
            mistake = "expected keys below " + track.target + " " + track.property;
            return false;
        }
    if (clip.length < 0) clip.length = clip.LastTime();
    return true;
}

float Clip::LastTime() const {
    float last = events.empty() ? 0 : events.back().time;
    for (const ClipTrack& track : tracks)
        if (!track.times.empty()) last = std::max(last, track.times.back());
    return last;
}

// Before the first key the first value holds, after the last key the last one.
glm::vec4 ClipTrack::Sample(float time, size_t& cursor) const {
    const size_t last = times.size() - 1;
    // The cursor only walks forward, which is cheap while time advances. When time has jumped
    // back, as at a new round of a loop, the walk starts over.
    if (cursor > last || times[cursor] > time) cursor = 0;
    while (cursor < last && times[cursor + 1] <= time) ++cursor;

    const auto key = [&](size_t i) {
        glm::vec4 value{0};
        std::copy_n(&values[i * static_cast<size_t>(width)], width, &value.x);
        return value;
    };
    const glm::vec4 from = key(cursor);
    if (cursor == last || between == Between::Step || time <= times[cursor]) return from;
    // With keys at 0 and 0.5, time 0.2 gives 0.4, so 0 to 40 stands at 16. The divisor is above 0,
    // because the walk has passed keys of equal time.
    float share = (time - times[cursor]) / (times[cursor + 1] - times[cursor]);
    if (between == Between::Smooth) share = Eased(Ease::InOutSine, share);
    glm::vec4 to = key(cursor + 1);
    // The name decides, not the width: a colour of four numbers is blended plainly and not brought
    // to length 1.
    if (property != "rotation") return from + (to - from) * share;
    // Straight across and back to length 1: as good as along the arc for the small turns between two keys.
    if (glm::dot(from, to) < 0) to = -to;
    // A quaternion and its negative are the same turn, so the change of sign above merely picks
    // the shorter way.
    return glm::normalize(from + (to - from) * share);
}
