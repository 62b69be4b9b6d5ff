#pragma once

#include <cstdint>
#include <deque>
#include <random>
#include <span>
#include <string>
#include <string_view>
#include <utility>

#include <glm/vec3.hpp>

#include "common/big_int.h"

class Camera;
class CharacterBaseModel;
class ClipPlayer;
class Label;
class MonoScheduler;
class SceneObject;
enum class Wrap : uint8_t;
struct NavigationPath;
struct Ray;

// Small operations that every part of the game shares.
class GameUtil {
public:
    // Amounts as players read them: 999, 1.0A, 12.3B … 999.9Z, 1.0AA, each unit a thousand of the one before. The digit
    // after the point is cut, never rounded.
    class BigInteger {
    public:
        struct Size {
            int32_t whole = 0;  // 1 to 999
            int32_t unit = 0;   // 1 for A
            int32_t tenth = 0;
        };

        static std::string GetUnit(const BigInt& value);
        static Size GetSize(const BigInt& value);  // of 1000 and more
        // What such a text stands for, cut to what it shows. Signs are dropped, and the digits after the point count as
        // tenths together (1.25A is 3500). Throws std::invalid_argument for what can't be an amount.
        static BigInt UnitToValue(std::string_view text);
    };

    // Words of the tables are the same in any case of their letters.
    static bool IsSameWord(std::string_view a, std::string_view b);
    static std::string ToLower(std::string_view word);
    // The enumerator of that name, or the other one for a word that names none.
    template<class E> static E EnumOf(std::string_view word, E otherwise = {}) {
        const auto names = TypeOf<E>().enumerators;
        for (size_t i = 0; i < names.size(); ++i)
            if (!names[i].empty() && IsSameWord(names[i], word)) return static_cast<E>(i);
        return otherwise;
    }

    // A text of the tables with its places {0}, {1} … filled in; places without a value stay.
    template<class... T> static std::string Format(std::string_view text, const T&... values) {
        return FillIn(text, {ToText(values)...});
    }

    // Sets of flags in the bits of a number.
    static bool CheckBitField(int32_t field, int32_t flag) { return (flag & ~field) == 0; }
    static int32_t SetBitField(int32_t field, int32_t flag) { return field | flag; }

    // Shuffles in place; the same seed gives the same order.
    template<class List> static List& ShuffleArray(List& list, int32_t seed) {
        std::minstd_rand random(static_cast<uint32_t>(seed));
        for (size_t i = 0; i + 1 < std::size(list); ++i) {
            using std::swap;
            swap(list[i], list[i + random() % (std::size(list) - i)]);
        }
        return list;
    }

    // Seconds that a counter takes to run up from one value to another.
    static float CalcDuration(int64_t begin, int64_t end);

    // A name that nothing else has, or ever had: 36 characters, like "9f0c2a4e-…".
    static std::string NewGuid();

    // Base64 that may stand in a web address or a file name.
    static std::string ToBase64Url(std::string_view bytes);
    static std::string ToBase64Url(uint64_t number);
    static std::string FromBase64Url(std::string_view text);

    static std::string_view StripPrefix(std::string_view text, std::string_view prefix);
    // Cuts at the last postfix; with exactMatch only when the text ends there.
    static std::string_view StripPostfix(std::string_view text, std::string_view postfix, bool exactMatch);
    static std::string FormatBytes(int64_t bytes);  // "4.77 mb"
    static std::string EscapeURL(std::string_view text);

    // Shows a text on one line of a label, cut with "…" where the label is too narrow for it.
    static void SetEllipsisedText(Label* label, std::string_view text);

    // The ground of the world (game_util_ground.cpp). Layers are masks: 1 << Layers::Ground.
    //
    // The ground under a point, or under the walkable place nearest to it. Where there is none, the position is above
    // the point and the normal up.
    static bool RaycastPointAndNormal(const glm::vec3& origin, glm::vec3& position, glm::vec3& normal, bool useNavMesh,
                                      int layerMask);
    // Somewhere around a point.
    static bool RandomPointAndNormal(const glm::vec3& origin, float dist, glm::vec3& position, glm::vec3& normal,
                                     bool useNavMesh, int layerMask);
    // The steps of a walk to a position, half a metre each and all on the ground. It may end up to one step short.
    static bool CalculatePath(NavigationPath& path, const glm::vec3& position, const SceneObject& transform,
                              std::deque<glm::vec3>& navigation);
    // Sends somebody from waypoint to waypoint, as the steps of a sequence that the caller starts.
    static void SetTraveling(MonoScheduler& scheduler, CharacterBaseModel& character,
                             std::span<const int32_t> navigation);
    static bool Intersect(const Ray& ray, const glm::vec3& p1, const glm::vec3& p2, const glm::vec3& p3);
    static bool IsInfinity(const glm::vec3& vector);
    static glm::vec3 WorldToScreenPoint(const Camera& camera, const glm::vec3& point);
    // Plays the clip at that path, which is loaded when the player doesn't have it yet.
    static void LoadAndPlayAnimation(ClipPlayer& animation, Wrap wrapMode, std::string_view path);

private:
    template<class T> static std::string ToText(const T& value) {
        if constexpr (std::is_integral_v<T>) {
            return std::to_string(value);
        } else {
            return std::string(value);
        }
    }
    static std::string FillIn(std::string_view text, std::initializer_list<std::string> values);
};
