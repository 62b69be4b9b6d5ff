/*
 * Turns the bytes of a .glb into a Model with its parts, skeletons, meshes and clips. The Reader
 * splits the file into its JSON text and its block of bytes, and Read walks the lists in such an
 * order that later ones find what earlier ones left in m_place, m_materials and m_model. Access
 * brings numbers of several kinds into rows of floats, which the other steps mirror and store.
 * What is found wrong ends in Fail, and Model::Read turns the errors of the JSON library and of
 * the standard at() into the same kind of exception.
 */
#include <array>
#include <stdexcept>

#include <nlohmann/json.hpp>

#include "engine/clip.h"
#include "engine/picture/material.h"
#include "engine/picture/mesh.h"
#include "engine/picture/model.h"

// Reads glTF's binary form. What a file says about its own sizes is never trusted.
namespace {
using Json = nlohmann::json;

[[noreturn]] void Fail(const std::string& what) { throw std::runtime_error("not a sound .glb: " + what); }

// glTF looks along +Z with X to its left: mirroring X brings it into our left-handed world.
glm::vec3 Mirror(const glm::vec3& v) { return {-v.x, v.y, v.z}; }
// Mirroring X turns round the sense of rotations about Y and Z and leaves those about X, hence the
// two signs. AddTracks does the same to the turns of a clip.
glm::quat Mirror(const glm::quat& q) { return {q.w, q.x, -q.y, -q.z}; }
glm::mat4 Mirror(glm::mat4 m) {
    // Both what goes into the matrix and what comes out of it are mirrored, so it changes on both
    // sides. m[0].x changes twice and keeps its sign; a shift of 5 along X, in m[3].x, becomes -5.
    for (int i = 0; i < 4; ++i) m[i].x = -m[i].x;  // rows, then columns
    m[0] = -m[0];
    return m;
}

// From light to what the screen shows.
float ToScreen(float light) {
    // This is the sRGB curve. What lies outside 0 to 1 is brought to its nearer end, so that a
    // caller can multiply by 255 and store a byte: light 0.5 gives about 0.735, which becomes 188.
    if (light >= 1) return 1;
    return light <= 0.0031308f ? std::max(light, 0.0f) * 12.92f : 1.055f * std::pow(light, 1 / 2.4f) - 0.055f;
}

class Reader {
public:
    explicit Reader(std::span<const char> glb) {
        if (glb.size() < 20 || std::memcmp(glb.data(), "glTF", 4) != 0) Fail("it has another format");
        const std::span<const char> text = Chunk(glb, 12);
        m_json = Json::parse(text.begin(), text.end());
        // Chunks begin at multiples of four. A text of 45 bytes takes up 48, so the next chunk is
        // looked for at 20 + 48 = 68.
        const size_t next = 20 + (text.size() + 3) / 4 * 4;
        // Without a second chunk m_bytes stays empty, and Copy refuses elements that want bytes
        // from it.
        if (next + 8 <= glb.size()) m_bytes = Chunk(glb, next);
    }

    std::unique_ptr<Model> Read() {
        // Parts come first, since skeletons and clips look their nodes up in m_place. Materials
        // come before the meshes that wear them, and meshes before clips, which need the names of
        // their blend shapes.
        ReadParts();
        if (m_json.contains("skins"))
            for (const Json& skin : m_json["skins"]) ReadSkeleton(skin);
        if (m_json.contains("materials"))
            for (const Json& material : m_json["materials"]) ReadMaterial(material);
        if (m_json.contains("meshes"))
            for (const Json& mesh : m_json["meshes"]) ReadMesh(mesh);
        JoinSimplerMeshes();
        if (m_json.contains("animations"))
            for (const Json& animation : m_json["animations"]) ReadClip(animation);
        // The parts were read before there was a shape or skeleton to check them against. After
        // this Build can use the numbers as they are.
        for (const Model::Part& part : m_model->parts)
            if (part.mesh >= static_cast<int>(m_model->meshes.size()) ||
                part.skeleton >= static_cast<int>(m_model->skeletons.size()))
                Fail("a part has a shape or skeleton that isn't there");
        return std::move(m_model);
    }

private:
    static std::span<const char> Chunk(std::span<const char> glb, size_t at) {
        uint32_t size = 0;
        std::memcpy(&size, &glb[at], 4);
        if (at + 8 + size > glb.size()) Fail("it is cut off");
        return glb.subspan(at + 8, size);
    }

    // An accessor's elements, each as a row of numbers.
    struct Numbers {
        std::vector<float> values;
        size_t width = 1;
        size_t count = 0;
        const float* operator[](size_t index) const { return &values[index * width]; }
        glm::vec3 Vec3(size_t i) const { return {(*this)[i][0], (*this)[i][1], (*this)[i][2]}; }
    };

    Numbers Access(const Json& index) const {
        const Json& accessor = m_json.at("accessors").at(index.get<size_t>());
        static const std::map<std::string, size_t> widths{{"SCALAR", 1}, {"VEC2", 2}, {"VEC3", 3},
                                                          {"VEC4", 4},   {"MAT3", 9}, {"MAT4", 16}};
        Numbers numbers;
        numbers.width = widths.at(accessor.at("type").get<std::string>());
        numbers.count = accessor.at("count").get<size_t>();
        // The count is just a number in the file, and memory is taken for it before a single
        // element is seen, so the limit stands before the resize.
        if (numbers.count > 50'000'000) Fail("too many elements");
        numbers.values.resize(numbers.count * numbers.width);
        const int kind = accessor.at("componentType");
        const bool normalised = accessor.value("normalized", false);
        // An accessor may have no view of its own. Its elements then stay zero, as resize made
        // them, and the sparse changes are laid over that.
        if (accessor.contains("bufferView"))
            Copy(accessor.at("bufferView"), accessor.value("byteOffset", size_t{0}), kind, normalised, numbers);
        if (accessor.contains("sparse")) {
            const Json& sparse = accessor["sparse"];
            Numbers places, values;
            places.count = values.count = sparse.at("count").get<size_t>();
            if (places.count > numbers.count) Fail("more changes than elements");
            values.width = numbers.width;
            places.values.resize(places.count);
            values.values.resize(values.count * values.width);
            const Json& where = sparse.at("indices");
            Copy(where.at("bufferView"), where.value("byteOffset", size_t{0}), where.at("componentType"), false,
                 places);
            const Json& what = sparse.at("values");
            Copy(what.at("bufferView"), what.value("byteOffset", size_t{0}), kind, normalised, values);
            // A change replaces its whole element: with a width of 3, place 7 is floats 21 to 23.
            for (size_t i = 0; i < places.count; ++i) {
                const size_t place = static_cast<size_t>(places.values[i]);
                if (place >= numbers.count) Fail("a change beyond the last element");
                std::copy_n(values[i], values.width, &numbers.values[place * numbers.width]);
            }
        }
        return numbers;
    }

    // Elements may stand a stride apart with other data between them, and at addresses that don't
    // suit T, so each number is copied out by memcpy. Number 1 of a uint16_t element lies 2 bytes
    // in.
    template<class T> static void Unpack(const char* from, size_t stride, float scale, Numbers& numbers) {
        for (size_t i = 0; i < numbers.count; ++i, from += stride)
            for (size_t k = 0; k < numbers.width; ++k) {
                T value;
                std::memcpy(&value, from + k * sizeof(T), sizeof(T));
                numbers.values[i * numbers.width + k] = static_cast<float>(value) * scale;
            }
    }

    void Copy(const Json& viewIndex, size_t offset, int kind, bool normalised, Numbers& numbers) const {
        const Json& view = m_json.at("bufferViews").at(viewIndex.get<size_t>());
        const size_t unit = kind == 5120 || kind == 5121 ? 1 : kind == 5122 || kind == 5123 ? 2 : 4;
        const size_t element = unit * numbers.width;
        const size_t stride = view.value("byteStride", element);
        const size_t length = view.at("byteLength").get<size_t>();
        const size_t begin = view.value("byteOffset", size_t{0});
        // Begin is taken off only once it is known to lie within the bytes. Adding begin and
        // length instead could wrap round for huge numbers and seem to fit.
        if (begin > m_bytes.size() || length > m_bytes.size() - begin || offset > length) Fail("data beyond its end");
        // The last element needs its own bytes but no full stride: three of 12 bytes at a stride
        // of 16 end at 2 * 16 + 12 = 44. With no elements count - 1 would wrap round, so the count
        // is asked first.
        if (numbers.count && (stride < element || (numbers.count - 1) * stride + element > length - offset))
            Fail("data beyond its end");
        const char* from = m_bytes.data() + begin + offset;
        // Normalised kinds are scaled so that their greatest value becomes 1: 255 as uint8_t, 127
        // as int8_t. The lowest signed value, -128, comes out slightly below -1.
        switch (kind) {
        case 5120:
            return Unpack<int8_t>(from, stride, normalised ? 1 / 127.0f : 1, numbers);
        case 5121:
            return Unpack<uint8_t>(from, stride, normalised ? 1 / 255.0f : 1, numbers);
        case 5122:
            return Unpack<int16_t>(from, stride, normalised ? 1 / 32767.0f : 1, numbers);
        case 5123:
            return Unpack<uint16_t>(from, stride, normalised ? 1 / 65535.0f : 1, numbers);
        case 5125:
            return Unpack<uint32_t>(from, stride, 1, numbers);
        case 5126:
            return Unpack<float>(from, stride, 1, numbers);
        default:
            Fail("an unknown kind of number");
        }
    }

    void ReadParts() {
        const Json empty = Json::array();
        const Json& nodes = m_json.contains("nodes") ? m_json["nodes"] : empty;
        // -1 stays for a node that no root leads to, and for a plain root that is passed over.
        // ReadPart enters the part's number for the others.
        m_place.assign(nodes.size(), -1);
        std::vector<bool> isChild(nodes.size());
        for (const Json& node : nodes)
            if (node.contains("children"))
                for (const Json& child : node["children"]) isChild.at(child.get<size_t>()) = true;
        const auto roots = std::count(isChild.begin(), isChild.end(), false);
        for (size_t i = 0; i < nodes.size(); ++i) {
            if (isChild[i]) continue;
            if (roots == 1 && IsPlainRoot(nodes[i], i)) {
                for (const Json& child : nodes[i]["children"]) ReadPart(nodes, child.get<size_t>(), -1);
            } else {
                ReadPart(nodes, i, -1);
            }
        }
        // Clips find joints by name: a shape must not stand in their way.
        for (Model::Part& part : m_model->parts)
            if (part.skeleton >= 0 && std::count_if(m_model->parts.begin(), m_model->parts.end(),
                                                    [&](const auto& other) { return other.name == part.name; }) > 1)
                part.name += "Shape";
    }

    // A single root that only holds the rest together: the object that gets the model takes its place.
    bool IsPlainRoot(const Json& node, size_t index) const {
        // Leaving the root out must lose nothing. So it may have no pose or shape, and no skeleton
        // or clip may name it: its m_place stays -1, and looking for its part would fail.
        for (const char* something : {"mesh", "translation", "rotation", "scale", "matrix"})
            if (node.contains(something)) return false;
        const auto isIt = [&](const Json& other) { return other.get<size_t>() == index; };
        if (m_json.contains("skins"))
            for (const Json& skin : m_json["skins"])
                if (std::any_of(skin.at("joints").begin(), skin.at("joints").end(), isIt)) return false;
        if (m_json.contains("animations"))
            for (const Json& animation : m_json["animations"])
                for (const Json& channel : animation.at("channels"))
                    if (channel.at("target").contains("node") && isIt(channel["target"]["node"])) return false;
        return node.contains("children");
    }

    void ReadPart(const Json& nodes, size_t index, int parent) {
        // A node that was read before has its place already. Without this a circle of children
        // would go on without end, and a node with two parents would become two parts.
        if (m_place.at(index) >= 0) Fail("a part below itself");
        // The place is entered before the children are read, so that a circle is noticed. The part
        // also goes into the list ahead of them, which keeps the promise that parents come before
        // their children.
        const int place = m_place[index] = static_cast<int>(m_model->parts.size());
        const Json& node = nodes[index];
        Model::Part part;
        part.name = node.value("name", "Part" + std::to_string(index));
        part.parent = parent;
        if (node.contains("translation")) part.position = Mirror(ReadVector(node["translation"]));
        if (node.contains("scale")) part.scale = ReadVector(node["scale"]);
        if (const auto turn = node.find("rotation"); turn != node.end())
            part.rotation = Mirror(glm::quat(turn->at(3), turn->at(0), turn->at(1), turn->at(2)));
        part.mesh = node.value("mesh", -1);
        part.skeleton = node.value("skin", -1);
        m_model->parts.push_back(std::move(part));
        if (node.contains("children"))
            for (const Json& child : node["children"]) ReadPart(nodes, child.get<size_t>(), place);
    }

    static glm::vec3 ReadVector(const Json& json) { return {json.at(0), json.at(1), json.at(2)}; }

    void ReadSkeleton(const Json& skin) {
        Model::Skeleton skeleton;
        // Nodes become parts here, but the order stays as it is, since the vertices count their
        // joints by it. One byte holds that number, hence the limit below.
        for (const Json& joint : skin.at("joints")) skeleton.joints.push_back(m_place.at(joint.get<size_t>()));
        if (std::ranges::count(skeleton.joints, -1)) Fail("a joint that no root leads to");
        if (skeleton.joints.size() > 255) Fail("more than 255 joints");
        skeleton.toJoint.assign(skeleton.joints.size(), glm::mat4(1));
        if (skin.contains("inverseBindMatrices")) {
            const Numbers matrices = Access(skin["inverseBindMatrices"]);
            if (matrices.width != 16 || matrices.count < skeleton.joints.size()) Fail("joints without their place");
            for (size_t i = 0; i < skeleton.joints.size(); ++i) {
                std::memcpy(&skeleton.toJoint[i][0][0], matrices[i], sizeof(glm::mat4));
                skeleton.toJoint[i] = Mirror(skeleton.toJoint[i]);
            }
        }
        m_model->skeletons.push_back(std::move(skeleton));
    }

    void ReadMaterial(const Json& json) {
        auto material = std::make_shared<Material>(json.value("name", ""));
        glm::vec4 colour(1);
        if (const auto surface = json.find("pbrMetallicRoughness"); surface != json.end())
            if (const auto factor = surface->find("baseColorFactor"); factor != surface->end())
                for (int i = 0; i < 4; ++i) colour[i] = factor->at(i);
        const float opacity = colour.a;
        // A lamp's own colour is its light.
        if (const auto light = json.find("emissiveFactor"); light != json.end()) {
            const glm::vec3 glow = ReadVector(*light);
            const float strongest = std::max({glow.r, glow.g, glow.b});
            // The colour is divided by its strongest part, and the glow keeps that strength: a
            // light of (0.5, 0.25, 0) gives the colour (1, 0.5, 0) and a glow of 0.5. The
            // threshold also keeps black from dividing by zero.
            if (strongest > 0.01f) {
                colour = glm::vec4(glow / strongest, opacity);
                material->SetGlow(std::min(strongest, 1.0f));
            }
        }
        for (int i = 0; i < 3; ++i) colour[i] = ToScreen(colour[i]);
        material->SetColour(Material::BaseColour, colour);
        m_materials.push_back(std::move(material));
        // One entry for each material, in step with m_materials, as ReadMesh asks both by the same
        // number.
        m_seenThrough.push_back(json.value("alphaMode", "OPAQUE") == "BLEND");
    }

    void ReadMesh(const Json& json) {
        auto mesh = std::make_shared<Mesh>();
        mesh->name = json.value("name", "");
        // Gathered apart and added at the end: opaqueIndices cuts the list in two, while the file
        // may mix solid and seen-through primitives in whatever order.
        std::vector<uint32_t> seenThrough;
        for (const Json& primitive : json.at("primitives")) {
            if (primitive.value("mode", 4) != 4) continue;  // only triangles
            const int material = primitive.value("material", -1);
            if (material >= static_cast<int>(m_materials.size())) Fail("a material that isn't there");
            auto& indices = material >= 0 && m_seenThrough[material] ? seenThrough : mesh->indices;
            ReadPrimitive(primitive, WornMaterial(*mesh, material), *mesh, indices);
        }
        mesh->opaqueIndices = mesh->indices.size();
        mesh->indices.insert(mesh->indices.end(), seenThrough.begin(), seenThrough.end());
        const auto extras = json.find("extras");
        if (extras != json.end() && extras->contains("targetNames"))
            for (size_t i = 0; i < mesh->blendShapes.size() && i < (*extras)["targetNames"].size(); ++i)
                mesh->blendShapes[i].name = (*extras)["targetNames"][i].get<std::string>();
        // The vertices are put into the order in which the triangles ask for them, so the
        // triangles must have theirs first.
        mesh->SortTriangles();
        mesh->SortVertices();
        mesh->MeasureBox();
        mesh->FindLamps();
        // Kept in both lists: the model's pointers are to const meshes, and JoinSimplerMeshes has
        // still to set fromAfar through these.
        m_meshes.push_back(mesh);
        m_model->meshes.push_back(std::move(mesh));
    }

    // A mesh may name another one of the file that takes its place in the distance.
    void JoinSimplerMeshes() {
        for (size_t i = 0; i < m_meshes.size(); ++i) {
            const Json& json = m_json["meshes"][i];
            const auto extras = json.find("extras");
            if (extras == json.end() || !extras->contains("fromAfar")) continue;
            const auto& simple = m_meshes.at((*extras)["fromAfar"].get<size_t>());
            // Vertices know a material by its place in the mesh's list, so both lists must hold
            // the same ones in the same order.
            if (simple->materials != m_meshes[i]->materials) Fail("other materials from afar");
            m_meshes[i]->fromAfar = simple;
        }
    }

    uint8_t WornMaterial(Mesh& mesh, int material) {
        if (material < 0 && !m_plain) m_plain = std::make_shared<Material>("Plain");
        const std::shared_ptr<const Material>& worn = material < 0 ? m_plain : m_materials[material];
        const auto known = std::find(mesh.materials.begin(), mesh.materials.end(), worn);
        const size_t place = known - mesh.materials.begin();
        if (known == mesh.materials.end()) mesh.materials.push_back(worn);
        // The number has to fit the last byte of a vertex's colour: 0 to 255 do, a 257th material
        // doesn't.
        if (place > 255) Fail("more than 256 materials on one shape");
        return static_cast<uint8_t>(place);
    }

    void ReadPrimitive(const Json& primitive, uint8_t material, Mesh& mesh, std::vector<uint32_t>& indices) {
        const Json& attributes = primitive.at("attributes");
        const auto read = [&](const char* name, size_t width, size_t count) {
            // A missing attribute gives no numbers, and its count of 0 makes the code below leave
            // or choose a default. Positions are read with a count of 0, which asks for no certain
            // number, and then set the count for the others.
            Numbers numbers;
            if (!attributes.contains(name)) return numbers;
            numbers = Access(attributes[name]);
            if (numbers.width < width || (count && numbers.count != count)) Fail(std::string("a wrong ") + name);
            return numbers;
        };
        const Numbers positions = read("POSITION", 3, 0);
        const size_t count = positions.count;
        const Numbers normals = read("NORMAL", 3, count);
        const Numbers colours = read("COLOR_0", 3, count);
        const Numbers joints = read("JOINTS_0", 4, count);
        const Numbers weights = read("WEIGHTS_0", 4, count);

        // The primitives of a mesh share one list of vertices, and base moves the numbers of this
        // one behind those already there. With 100 vertices before it, its corner 5 is vertex 105.
        const auto base = static_cast<uint32_t>(mesh.vertices.size());
        mesh.vertices.resize(base + count);
        for (size_t i = 0; i < count; ++i) {
            Mesh::Vertex& vertex = mesh.vertices[base + i];
            vertex.position = Mirror(positions.Vec3(i));
            vertex.normal = Mesh::PackNormal(normals.count ? Mirror(normals.Vec3(i)) : glm::vec3(0, 1, 0));
            vertex.colour = glm::u8vec4(255, 255, 255, material);
            if (colours.count)
                for (int k = 0; k < 3; ++k)
                    vertex.colour[k] = static_cast<uint8_t>(std::lround(ToScreen(colours[i][k]) * 255));
            if (joints.count && weights.count) SetWeights(joints[i], weights[i], vertex);
        }
        ReadIndices(primitive, base, count, indices);
        ReadBlendShapes(primitive, base, count, mesh);
    }

    // The heaviest first, since the shader stops at the first that is none. The rounded ones make 255 together, or a
    // limb would shrink.
    static void SetWeights(const float* joints, const float* weights, Mesh::Vertex& vertex) {
        // The weights in the file need not make 1 together, so they are divided by their sum. The
        // floor keeps four zeros from dividing by zero; the whole 255 then go to whichever joint
        // comes first.
        const float sum = std::max(weights[0] + weights[1] + weights[2] + weights[3], 1e-6f);
        std::array order{0, 1, 2, 3};
        std::ranges::sort(order, std::greater{}, [weights](int k) { return weights[k]; });
        int rest = 255;
        for (int k = 0; k < 4; ++k) {
            vertex.joints[k] = static_cast<uint8_t>(joints[order[k]]);
            vertex.weights[k] = static_cast<uint8_t>(std::lround(weights[order[k]] / sum * 255));
            rest -= vertex.weights[k];
        }
        // Four weights of 0.25 round to 64 each, 256 together: rest is -1, and the first becomes
        // 63.
        vertex.weights[0] = static_cast<uint8_t>(vertex.weights[0] + rest);
    }

    void ReadIndices(const Json& primitive, uint32_t base, size_t count, std::vector<uint32_t>& indices) {
        const size_t begin = indices.size();
        if (primitive.contains("indices")) {
            const Json& accessor = m_json.at("accessors").at(primitive["indices"].get<size_t>());
            // The indices pass through floats in Access, and a float holds each whole number
            // exactly only up to 16777216, which is this limit.
            if (accessor.at("count").get<size_t>() > (1u << 24) || count > (1u << 24)) Fail("a shape too large");
            const Numbers list = Access(primitive["indices"]);
            for (const float index : list.values) {
                if (static_cast<size_t>(index) >= count) Fail("a corner that isn't there");
                indices.push_back(base + static_cast<uint32_t>(index));
            }
        } else {
            for (size_t i = 0; i < count; ++i) indices.push_back(base + static_cast<uint32_t>(i));
        }
        // A last triangle without all its corners is dropped: 8 new indices become 6. Counting
        // from begin leaves alone what earlier primitives have put there.
        indices.resize(begin + (indices.size() - begin) / 3 * 3);
    }

    void ReadBlendShapes(const Json& primitive, uint32_t base, size_t count, Mesh& mesh) {
        const auto targets = primitive.find("targets");
        if (targets == primitive.end()) return;
        mesh.blendShapes.resize(std::max(mesh.blendShapes.size(), targets->size()));
        for (size_t k = 0; k < targets->size(); ++k) {
            const Json& target = (*targets)[k];
            const Numbers moved = target.contains("POSITION") ? Access(target["POSITION"]) : Numbers();
            const Numbers turned = target.contains("NORMAL") ? Access(target["NORMAL"]) : Numbers();
            // Positions must be there for each vertex of the primitive, while normals may be
            // missing and then aren't turned.
            if (moved.count != count || moved.width != 3 || (turned.count && turned.count != count))
                Fail("a blend shape of another size");
            Mesh::BlendShape& shape = mesh.blendShapes[k];
            if (shape.name.empty()) shape.name = "Shape" + std::to_string(k);
            for (uint32_t i = 0; i < count; ++i) {
                const glm::vec3 position = Mirror(moved.Vec3(i));
                const glm::vec3 normal = turned.count ? Mirror(turned.Vec3(i)) : glm::vec3(0);
                // Vertices that hardly change are left out, which keeps the list of pulls short.
                // The limits are squares: 0.00001 for the way, 0.001 for the normal.
                if (glm::dot(position, position) > 1e-10f || glm::dot(normal, normal) > 1e-6f)
                    shape.pulls.push_back({base + i, position, normal});
            }
        }
    }

    void ReadClip(const Json& animation) {
        auto clip = std::make_shared<Clip>();
        clip->name = animation.value("name", "Clip" + std::to_string(m_model->clips.size()));
        clip->wrap = Wrap::Loop;
        for (const Json& channel : animation.at("channels")) {
            const Json& target = channel.at("target");
            if (!target.contains("node")) continue;
            const Json& sampler = animation.at("samplers").at(channel.at("sampler").get<size_t>());
            // A node without a part gives -1, which as a size_t lies beyond the end of the list:
            // at() throws, and Model::Read reports it.
            const Model::Part& part = m_model->parts.at(static_cast<size_t>(m_place.at(target["node"].get<size_t>())));
            const Numbers times = Access(sampler.at("input"));
            const Numbers values = Access(sampler.at("output"));
            if (!times.count) continue;
            AddTracks(*clip, part, target.at("path"), sampler.value("interpolation", "LINEAR"), times.values, values);
            clip->length = std::max(clip->length, times.values.back());
        }
        if (const auto extras = animation.find("extras"); extras != animation.end()) ReadCalls(*extras, *clip);
        clip->length = std::max(clip->length, clip->LastTime());  // one may do nothing but call
        m_model->clips.push_back(std::move(clip));
    }

    // What our own models say beyond the format: that a clip ends, and what it calls on its way.
    static void ReadCalls(const Json& extras, Clip& clip) {
        if (extras.value("once", false)) clip.wrap = Wrap::Once;
        if (!extras.contains("calls")) return;
        for (const Json& call : extras["calls"])
            clip.events.push_back({call.at("time"), call.at("operation"), call.value("argument", "")});
    }

    void AddTracks(Clip& clip, const Model::Part& part, const std::string& path, const std::string& between,
                   const std::vector<float>& times, const Numbers& values) {
        const bool isCubic = between == "CUBICSPLINE";  // each key stands between its two tangents
        // A cubic track has three rows for each time, a tangent, the value and another tangent.
        // Only the value is taken, so key 2 is read from row 7, and the track then goes on as a
        // linear one.
        const size_t keys = times.size() * (isCubic ? 3 : 1);
        ClipTrack track;
        track.target = part.name;
        track.between = between == "STEP" ? ClipTrack::Between::Step : ClipTrack::Between::Linear;
        track.times = times;
        const auto key = [&](size_t i) { return isCubic ? i * 3 + 1 : i; };
        if (path == "weights") {
            const Mesh* mesh = part.mesh >= 0 ? m_model->meshes.at(part.mesh).get() : nullptr;
            const size_t shapes = mesh ? mesh->blendShapes.size() : 0;
            // Weights without blend shapes to go to, or without one number for each key and shape,
            // add no track. The other paths fail when their values don't fit.
            if (!shapes || values.count != keys * shapes) return;
            for (size_t shape = 0; shape < shapes; ++shape) {
                track.property = "weight." + mesh->blendShapes[shape].name;
                track.width = 1;
                track.values.clear();
                // The weights of all shapes for one key stand together, then those for the next.
                // With 2 shapes and no tangents, key 3 of shape 1 is number 3 * 2 + 1 = 7.
                for (size_t i = 0; i < times.size(); ++i)
                    track.values.push_back(values.values[key(i) * shapes + shape]);
                clip.tracks.push_back(track);
            }
            return;
        }
        if (values.count != keys || values.width < (path == "rotation" ? 4u : 3u)) Fail("a clip without its values");
        track.property = path == "translation" ? "position" : path;
        track.width = path == "rotation" ? 4 : 3;
        for (size_t i = 0; i < times.size(); ++i) {
            const float* value = values[key(i)];
            // Clips need the same mirroring as the poses of the parts, or a part would jump to the
            // other side when one begins: Y and Z of a turn, X of a position, nothing of a scale.
            if (path == "rotation") {
                track.values.insert(track.values.end(), {value[0], -value[1], -value[2], value[3]});
            } else {
                const float x = path == "translation" ? -value[0] : value[0];
                track.values.insert(track.values.end(), {x, value[1], value[2]});
            }
        }
        clip.tracks.push_back(std::move(track));
    }

    Json m_json;
    // A view into the bytes the caller gave, which must stay there as long as the reader does.
    std::span<const char> m_bytes;
    std::unique_ptr<Model> m_model = std::make_unique<Model>();
    std::vector<int> m_place;  // node → part
    std::vector<std::shared_ptr<Mesh>> m_meshes;
    std::vector<std::shared_ptr<const Material>> m_materials;
    std::vector<bool> m_seenThrough;
    std::shared_ptr<const Material> m_plain;
};
}  // namespace

std::unique_ptr<Model> Model::Read(std::span<const char> glb) {
    // The JSON library throws its own kind of exception, vectors and maps throw std::out_of_range
    // from at(), and both become the runtime_error of Fail. What Fail has thrown inside is neither
    // of the two and passes through unchanged.
    try {
        return Reader(glb).Read();
    } catch (const Json::exception& error) {
        Fail(error.what());
    } catch (const std::out_of_range&) {
        Fail("it names something that isn't there");
    }
}
