/*
 * Gathers what the mesh renderers show in a frame into one instance buffer and one table texture,
 * so that neighbours with the same mesh go out in one draw call. Gather() comes first and picks
 * the meshes; the Choose functions then add instances and table entries for each pass; Upload()
 * sends both lists, and only then does Draw() find what its batches point at. Things that have
 * rested for a while can join m_still and carry a number there in place of a mesh. The next
 * Gather() clears the lists, so a pass holds for one frame.
 */
#include "engine/picture/crowd.h"

#include <epoxy/gl.h>

#include "engine/picture/camera.h"
#include "engine/picture/material.h"
#include "engine/picture/mesh_renderer.h"
#include "engine/picture/painter_shaders.h"
#include "engine/scene_object.h"

namespace {
using PainterShaders::Form;

constexpr int TableWidth = 1024;
// Who is tiny in the picture gets a coarse mesh of so many cells, each about three points wide.
constexpr int Cells[] = {0, 12, 8, 5, 3};

// What a shader multiplies: colours go out by their square root, so they come in squared.
glm::vec3 ToLight(const glm::vec4& colour) { return glm::vec3(colour) * glm::vec3(colour); }

// A cleared view, blur and lamplight begin little by little. What the last picture had without them mustn't vanish from
// this one because its shader with them isn't made yet.
Shader& UseNearest(Shader& (*shaderOf)(unsigned), unsigned forms) {
    // What is given up stays away: first Clears goes, then Blurs too, then ByLamps too. The last
    // shader is returned even when it can't be used yet.
    for (const unsigned last : {+Form::Clears, +Form::Blurs, +Form::ByLamps}) {
        if (Shader& wanted = shaderOf(forms); wanted.Use()) return wanted;
        forms &= ~last;
    }
    Shader& plain = shaderOf(forms);
    plain.Use();
    return plain;
}
}  // namespace

Crowd::Crowd(Picture::Statistics& counted) : m_counted(counted) {
    glGenBuffers(1, &m_instanceBuffer);
    glGenTextures(1, &m_tableTexture);
}

// Weights that pull the mesh into another shape give the renderer a mesh of its own, whatever the
// detail. Otherwise it shares the one in m_meshes, made on the first demand for that coarseness.
// m_shownWeights is what the device has, so vertices are sent only after a change.
const MeshOnDevice* Crowd::OnDevice(MeshRenderer& renderer, Detail detail) {
    if (renderer.m_weights != renderer.m_shownWeights && std::ranges::all_of(renderer.m_weights, std::logical_not())) {
        renderer.m_pulled.reset();  // as it was modelled
        renderer.m_shownWeights = renderer.m_weights;
    } else if (renderer.m_weights != renderer.m_shownWeights) {
        if (!renderer.m_pulled) renderer.m_pulled = std::make_unique<MeshOnDevice>(*renderer.m_mesh);
        renderer.m_pulled->SetVertices(renderer.m_mesh->Pulled(renderer.m_weights));
        renderer.m_shownWeights = renderer.m_weights;
    }
    if (renderer.m_pulled) return renderer.m_pulled.get();
    const std::shared_ptr<const Mesh>& mesh =
        detail.isFromAfar && renderer.m_mesh->fromAfar ? renderer.m_mesh->fromAfar : renderer.m_mesh;
    KnownMesh& known = m_meshes[mesh.get()];
    known.mesh = mesh;
    std::unique_ptr<MeshOnDevice>& wanted = known.onDevice[detail.coarseness];
    if (!wanted)
        wanted = std::make_unique<MeshOnDevice>(detail.coarseness ? mesh->Coarsened(Cells[detail.coarseness]) : *mesh);
    return wanted.get();
}

void Crowd::DropUnownedMeshes() {
    if (!std::erase_if(m_meshes, [](const auto& known) { return known.second.mesh.expired(); })) return;
    ++m_drops;  // the next mesh may have the address of one that is gone
}

// Joints, sway, an opacity other than 1 or pulled vertices rule a thing out. With a rest of 10,
// something that moved in frame 100 is still from frame 111.
bool Crowd::IsStill(const MeshRenderer& renderer) const {
    constexpr int Rest = 10;  // frames; what moves in steps doesn't count as still between them
    return renderer.m_joints.empty() && renderer.m_sway <= 0 && renderer.m_opacity == 1 && !renderer.m_pulled &&
           renderer.m_weights == renderer.m_shownWeights && m_frame - renderer.m_movedAt > Rest;
}

// Gives the number in m_still, or -1 when the thing must be drawn by itself. What is refused first
// needs something that the single instance of m_still can't say, such as a shade of its own.
int Crowd::Join(MeshRenderer& renderer) {
    if (renderer.m_mesh->fromAfar || renderer.HasPattern() || renderer.m_outlineWidth > 0 || renderer.m_shade != 1 ||
        IsLit(renderer))
        return -1;
    const int known = m_still.Find(renderer);
    if (known < 0) return m_still.Join(renderer, renderer.m_mesh);
    if (m_still.Keep(known)) return known;
    renderer.m_movedAt = m_frame;  // in its colours, at least
    return -1;
}

void Crowd::Gather(float halfHeight, bool isFine, bool blurs, float lampGlow, const SceneObject* lit) {
    ++m_frame;
    m_lampGlow = lampGlow;
    m_lit = lit;
    m_ownLight = 0;
    // Before new meshes are looked up, or one at a reused address would find the buffers of the
    // old.
    DropUnownedMeshes();
    m_candidates.clear();
    m_instances.clear();
    m_table.clear();
    m_opacities.clear();
    const Camera* main = Camera::Main();
    const glm::vec3 eye = main ? main->Eye() : glm::vec3(0);
    const float zoom = main ? main->Projection()[1][1] : 1;
    const auto detailOf = [&](const MeshRenderer& renderer, const MeshRenderer::Ball& ball) {
        constexpr float Small = 0.05f;  // of half the picture's height
        constexpr float NearBy = 0.25f;
        constexpr float Tiny = 16;       // points
        constexpr float Blurred = 0.3f;  // if it is less sharp than that
        if (!main || !(main->Layers() >> renderer.Owner()->Layer() & 1)) return Detail();
        // The radius as a share of half the picture's height: a ball of radius 1 at distance 20
        // with a zoom of 2 gives 0.1, or 54 points when half the height is 540.
        const float distance = glm::distance(eye, ball.middle), radius = ball.radius * zoom / distance;
        const Camera::Focus& focus = main->DepthOfField();
        const float sharpest = std::max(distance - ball.radius, focus.distance);  // large ones before it stay fine
        const bool isBlurred = blurs && !isFine && focus.Sharpness(sharpest) < Blurred;
        // The points of a plain shadow are larger than what a simple one lacks.
        Detail detail{.isFromAfar = radius < Small || isBlurred, .hasSimpleShadow = radius < NearBy || !isFine};
        const float points = radius * halfHeight;
        if (isFine || points >= Tiny) return detail;
        detail = {.isFromAfar = true, .coarseness = 1, .hasSimpleShadow = true};
        // At 8 points, 8 * 12 = 96 is within 16 * 8 = 128 but not within 16 * 5 = 80, so it stops
        // at coarseness 2 with its 8 cells.
        while (detail.coarseness < Coarsest && points * Cells[1] <= Tiny * Cells[detail.coarseness + 1])
            ++detail.coarseness;
        return detail;
    };
    for (MeshRenderer* renderer : MeshRenderer::All()) {
        if (!renderer->m_mesh || renderer->m_mesh->indices.empty() || renderer->m_opacity <= 0) continue;
        if (renderer->m_opacity < 1 && std::ranges::find(m_opacities, renderer->m_opacity) == m_opacities.end())
            m_opacities.push_back(renderer->m_opacity);
        const MeshRenderer::Ball ball = renderer->Around();
        // Noticed before IsStill() is asked, so that a thing that moves is drawn by itself in the
        // same frame.
        if (const glm::mat4 place = renderer->Owner()->ToWorld(); place != renderer->m_shownPlace) {
            renderer->m_shownPlace = place;
            renderer->m_movedAt = m_frame;
        }
        const bool isStill = IsStill(*renderer);
        const int joined = isStill ? Join(*renderer) : -1;
        Detail detail = joined < 0 ? detailOf(*renderer, ball) : Detail();
        const MeshOnDevice* mesh = joined < 0 ? OnDevice(*renderer, detail) : nullptr;
        // A sharp thing at 0.1 of half the height can show its full mesh while its shadow makes do
        // with the one for afar. The flag is set only after this, because the picture's mesh had
        // to be chosen without it.
        const bool hasOther = mesh && detail.hasSimpleShadow && !detail.isFromAfar && renderer->m_mesh->fromAfar;
        detail.isFromAfar = true;
        m_candidates.push_back({.renderer = renderer,
                                .mesh = mesh,
                                .shadowMesh = hasOther ? OnDevice(*renderer, detail) : mesh,
                                .middle = ball.middle,
                                .radius = ball.radius,
                                .lowest = ball.lowest,
                                .layer = renderer->Owner()->Layer(),
                                .isStill = isStill,
                                .joined = joined,
                                .hasPattern = renderer->HasPattern()});
    }
    m_counted.meshes = static_cast<int>(m_meshes.size());
    m_still.DropOthers();
    for (const StillShapes::Paint& paint : m_still.Paints()) m_table.push_back(InTable(paint));
    // Instance 0 has no turn or move, a table that starts at entry 0, no joints (-1), no sway and
    // full shade. So the paints of m_still must be first in the table, and this first in its list.
    m_instances.push_back({{{1, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, 1, 0}}, {0, -1, 0, 1}});  // of m_still
    // Small things stand before large ones, mostly, and what is hidden needs no light.
    std::sort(m_candidates.begin(), m_candidates.end(), [](const Candidate& a, const Candidate& b) {
        if (!a.mesh && !b.mesh) return a.radius < b.radius;
        // Equal meshes side by side are what lets Choose() put them into one batch.
        return std::tie(a.mesh, a.hasPattern) < std::tie(b.mesh, b.hasPattern);
    });
}

// Call it after Prepare(), which finds out bending and mirroring, and before the instance is
// pushed, as the batch starts at the present end of the list.
Crowd::Batch Crowd::Begin(const Candidate& candidate, For what) const {
    const unsigned forms =
        (candidate.instance.Bends() ? Form::Bends : 0) | (candidate.hasPattern ? Form::Patterned : 0);
    const MeshOnDevice* mesh = what == For::Shadow ? candidate.shadowMesh : candidate.mesh;
    return {mesh, forms, candidate.isMirrored, candidate.radius, m_instances.size(), 0};
}

Crowd::Pass Crowd::Choose(const Choice& isChosen, For what) { return Choose(isChosen, 1, what); }

std::vector<Crowd::Fading> Crowd::ChooseFading(const Choice& isChosen, For what) {
    std::vector<Fading> all;
    for (const float opacity : m_opacities) all.push_back({opacity, Choose(isChosen, opacity, what)});
    return all;
}

// Opacities are compared exactly, as m_opacities holds copies of the same values. A candidate
// chosen by several passes is prepared once but adds an instance for each, so the instances of a
// batch lie next to each other.
Crowd::Pass Crowd::Choose(const Choice& isChosen, float opacity, For what) {
    Pass pass;
    for (Candidate& candidate : m_candidates) {
        if (candidate.renderer->Opacity() != opacity || !isChosen(candidate)) continue;
        Prepare(candidate);
        if (candidate.joined >= 0) {
            pass.joined.push_back(candidate.joined);
            continue;
        }
        const Batch next = Begin(candidate, what);
        std::vector<Batch>& batches = pass.batches;
        if (batches.empty() || batches.back().mesh != next.mesh || batches.back().forms != next.forms ||
            batches.back().isMirrored != next.isMirrored)
            batches.push_back(next);
        ++batches.back().count;
        m_instances.push_back(candidate.instance);
    }
    return pass;
}

std::vector<Crowd::Outlined> Crowd::ChooseOutlined(uint32_t layers) {
    std::vector<Outlined> all;
    for (Candidate& candidate : m_candidates) {
        if (candidate.renderer->m_outlineWidth <= 0 || !(layers >> candidate.layer & 1)) continue;
        Prepare(candidate);
        all.push_back({candidate.renderer, Begin(candidate)});
        all.back().batch.count = 1;
        m_instances.push_back(candidate.instance);
    }
    return all;
}

bool Crowd::IsLit(const MeshRenderer& renderer) const { return m_lit && renderer.Owner()->IsBelow(m_lit); }

// The fourth number carries either opacity, up to 1, or glow, above 1: an opaque lamp with a glow
// of 0.5 becomes 1.5, a pane of 0.4 without glow stays 0.4.
glm::vec4 Crowd::InTable(const StillShapes::Paint& paint, float light) const {
    const bool isSeenThrough = paint.colour.a < 1;
    const float glow = std::max({paint.glow, paint.isLamp ? m_lampGlow : 0, isSeenThrough ? 0 : light});
    return {ToLight(paint.colour), glow > 0 ? 1 + glow : paint.colour.a};
}

// Its table entries serve all its instances, so they are written once in a frame, however many
// passes choose it. A joined one is only counted, since the paints of m_still are in the table
// already.
void Crowd::Prepare(Candidate& candidate) {
    if (candidate.isPrepared) return;
    const MeshRenderer& renderer = *candidate.renderer;
    candidate.isPrepared = true;
    ++m_counted.shownParts;
    if (candidate.joined >= 0) return;
    candidate.isMirrored = glm::determinant(glm::mat3(renderer.MeshToWorld())) < 0;
    MeshInstance& instance = candidate.instance;
    const auto writeRows = [](const glm::mat4& matrix, glm::vec4* rows) {
        const glm::mat4 turned = glm::transpose(matrix);
        for (int i = 0; i < 3; ++i) rows[i] = turned[i];
    };
    writeRows(renderer.Owner()->ToWorld(), instance.toWorld);

    // The first number is where its materials begin in the table, the second where its joints
    // begin, or -1 without any.
    instance.numbers = glm::vec4(static_cast<float>(m_table.size()), -1, renderer.m_sway, renderer.m_shade);
    const float light = IsLit(renderer) ? m_ownLight : 0;
    for (int i = 0; i < renderer.MaterialCount(); ++i) {
        const Material& material = renderer.SharedMaterial(i);
        m_table.push_back(InTable(StillShapes::Paint::Of(material), light));
        // Three entries for a material with a pattern, one without: two patterned materials from
        // entry 10 fill 10 to 15, and joints begin at 16.
        if (!candidate.hasPattern) continue;
        m_table.push_back(glm::vec4(ToLight(material.Colour("_Second")), static_cast<float>(material.ItsPattern())));
        m_table.push_back(glm::vec4(ToLight(material.Colour("_Third")), 0));
    }
    if (renderer.m_joints.empty()) return;
    instance.numbers.y = static_cast<float>(m_table.size());
    for (size_t i = 0; i < renderer.m_joints.size(); ++i) {
        const SceneObject* joint = renderer.m_joints[i].Get();
        glm::vec4 rows[3];
        // A joint that is gone gives zeros, so each still takes three entries and the numbering
        // holds.
        writeRows(joint ? joint->ToWorld() * (*renderer.m_toJoint)[i] : glm::mat4(0), rows);
        m_table.insert(m_table.end(), rows, rows + 3);
    }
}

void Crowd::Upload() {
    glBindBuffer(GL_ARRAY_BUFFER, m_instanceBuffer);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(m_instances.size() * sizeof(MeshInstance)),
                 m_instances.data(), GL_STREAM_DRAW);

    // Powers of two, or software would make all its shaders anew for a table of another kind.
    const int rows = static_cast<int>(std::bit_ceil((m_table.size() + TableWidth - 1) / TableWidth));
    // 2500 entries need 3 rows, which become 4. The list is filled up to whole rows, because the
    // upload reads that many.
    m_table.resize(static_cast<size_t>(rows) * TableWidth);
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, m_tableTexture);
    // The texture only grows. A smaller table overwrites its first rows, and the rest keeps old
    // numbers that no instance of this frame points at.
    if (rows > m_tableRows) {
        m_tableRows = rows;
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, 0);  // said first, so that it isn't given smaller ones
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_NEAREST);
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA32F, TableWidth, rows, 0, GL_RGBA, GL_FLOAT, m_table.data());
    } else {
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, TableWidth, rows, GL_RGBA, GL_FLOAT, m_table.data());
    }
}

void Crowd::Draw(const Pass& pass, MeshOnDevice::Part part, Shader& (*shaderOf)(unsigned), unsigned forms,
                 const std::function<void(Shader&)>& prepare) {
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, m_tableTexture);
    // Each kind of instance has its own shader, so batches are drawn by kind and not in their
    // order in the pass.
    for (const unsigned own : {0u, +Form::Bends, +Form::Patterned, Form::Bends | Form::Patterned}) {
        const bool hasJoined = own == 0 && !pass.joined.empty();
        if (!hasJoined && std::ranges::find(pass.batches, own, &Batch::forms) == pass.batches.end()) continue;
        Shader& shader = UseNearest(shaderOf, forms | own);
        shader.Set("uTable", 0);
        shader.SetTime();
        // Uniforms belong to a program, so they are set again for each shader.
        prepare(shader);
        const auto count = [this](size_t triangles) {
            m_counted.triangles += triangles;
            m_counted.drawCalls += triangles > 0;
        };
        if (hasJoined) count(m_still.Draw(part, m_instanceBuffer));
        for (const Batch& batch : pass.batches) {
            if (batch.forms != own) continue;
            // Mirroring turns the winding of the triangles round. It is set back at once, because
            // this state is global.
            if (batch.isMirrored) glFrontFace(GL_CW);
            count(batch.mesh->Draw(part, m_instanceBuffer, batch.first, batch.count));
            if (batch.isMirrored) glFrontFace(GL_CCW);
        }
    }
}
