// The game with templates that an update has left damaged.
#include "../trial.h"
#include "../ui/screen_test.h"

#include <fstream>

#include "engine/resources.h"
#include "engine/text_template.h"
#include "player/user_data.h"
#include "ui/ui_load_info.h"

namespace {
// A trial puts a damaged template in the place of the whole one, builds a scene, screen or object
// from it, lets some frames pass and puts the whole one back.
class TemplateTrial : public ScreenTest {
protected:
    // Answers paths relative to the resource root and without ".txt", the form that Put, Read and
    // the trial expect.
    static std::vector<std::string> All() {
        std::vector<std::string> paths;
        for (const char* folder : {"Scenes", "UI", "Common", "Prefab", "Screens"})
            for (const auto& entry : std::filesystem::recursive_directory_iterator(Resources::Root() / folder))
                if (entry.path().extension() == ".txt")
                    paths.push_back(entry.path().lexically_relative(Resources::Root()).replace_extension());
        // Directories are listed in no fixed order; sorted, the same luck picks the same template
        // again.
        std::ranges::sort(paths);
        return paths;
    }
    static std::string Read(const std::string& path) {
        std::ifstream file(Resources::Root() / (path + ".txt"));
        return {std::istreambuf_iterator(file), {}};
    }
    static void Put(const std::string& path, const std::string& text) {
        Resources::Add(path, Template::Parse(text, path + ".txt"));
    }

    // Some objects are missing with all that they had, others a word; or the bytes themselves have suffered.
    static std::string Damage(Luck& luck, const std::string& text) {
        if (luck.OneIn(4)) return luck.Damage(text);
        std::vector<std::string> lines;
        std::istringstream stream(text);
        for (std::string line; std::getline(stream, line);) lines.push_back(line);
        // One to four attempts; one that meets a blank line is used up without effect.
        for (int i = luck.Between(1, 4); i > 0 && !lines.empty(); --i) {
            const size_t at = luck.Below(lines.size());
            std::string& line = lines[at];
            const size_t depth = line.find_first_not_of(' ');
            if (depth == line.npos) continue;
            if (luck.OneIn(2)) {
                // An object ends at the next line that is indented no deeper. If depths 2, 4, 6, 2
                // follow each other, the first three lines go. Blank lines go along, as npos is
                // greater than any depth.
                size_t end = at + 1;
                while (end < lines.size() && lines[end].find_first_not_of(' ') > depth) ++end;
                lines.erase(lines.begin() + ptrdiff_t(at), lines.begin() + ptrdiff_t(end));
            } else if (luck.OneIn(3)) {
                // If the line has a layer already, it now names two.
                line += " layer=" + std::to_string(luck.Between(-2, 100));
            } else {
                // Takes out a word with the space before it, but not the first one, the search
                // starting there at the earliest. From "  Text size=4 bold" with a start at 2,
                // `word` is 6, the next space is at 13, and 7 characters go: "  Text bold" is
                // left. For the last word the length is huge, and erase stops at the end of the
                // line.
                const size_t word = line.find(' ', depth + luck.Below(line.size() - depth));
                if (word != line.npos) line.erase(word, line.find(' ', line.find_first_not_of(' ', word)) - word);
            }
        }
        std::string damaged;
        for (const std::string& line : lines) damaged += line + '\n';
        return damaged;
    }
};
}  // namespace

TRIAL(TemplateTrial, GoesOnWithDamagedTemplates) {
    const auto paths = All();
    for (int i = 0; i < 5; ++i) {
        const std::string& path = luck.OneOf(paths);
        const std::string whole = Read(path), damaged = Damage(luck, whole);
        SCOPED_TRACE(path);
        const Log::Capture quiet;
        // Clears away what earlier rounds have built, so that everything is made anew from the
        // damaged template.
        World::Reset();
        UserData::Clear();
        Put(path, damaged);
        if (path.starts_with("Scenes/")) {
            // Cuts off "Scenes/", 7 characters: "Scenes/Main" loads "Main".
            Scenes::Load(path.substr(7));
        } else {
            Scenes::Load("Main");
            Pass(1);
            World::Try(nullptr, "a damaged template", [&] {
                if (path.starts_with("UI/"))
                    OpenSample(path.substr(path.rfind('/') + 1), "");
                else
                    CreateFrom(path);
            });
        }
        Pass(2);
        World::Reset();
        // Later rounds and other tests in the same process would otherwise build from the damaged
        // one.
        Put(path, whole);
        Trials::Count("damaged templates");
    }
}
