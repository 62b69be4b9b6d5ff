/*
 * Reads every .txt file below the resource root, as a template or as a list of styles, and expects
 * no logged errors. Since mistakes are collected in the log, one run shows them all.
 */
#include <fstream>
#include <iterator>

#include <gmock/gmock.h>

#include "engine/log.h"
#include "engine/resources.h"
#include "engine/template_line.h"
#include "engine/text_template.h"

namespace fs = std::filesystem;

// Everything written for the game is read as the game would read it.
TEST(Assets, NoTemplateOrStyleHasAMistake) {
    Log::Capture log;
    for (const auto& entry : fs::recursive_directory_iterator(Resources::Root())) {
        if (entry.path().extension() != ".txt") continue;
        const fs::path path = fs::relative(entry.path(), Resources::Root());
        if (*path.begin() != "styles") {
            Resources::Load<Template>(fs::path(path).replace_extension().string());
            continue;
        }
        std::ifstream file(entry.path());
        const std::string text(std::istreambuf_iterator<char>(file), {});
        // A style is only tried out when used, so each is applied to a sample text.
        for (const TemplateLine& style : TemplateLine::ParseAll(text, path.string()))
            Template::Parse("Sample " + style.name, path.string() + " " + style.name);
    }
    EXPECT_THAT(log.Errors(), testing::IsEmpty());
}
