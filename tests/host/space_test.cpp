/*
 * Checks cameras, rotations, colliders, meshes and their drawing in a world where an unturned
 * camera looks along positive z. The fixture opens a screen of 375 x 667 and puts nodes straight
 * under the stage's root. Screen points count from the lower left, with the distance ahead of the
 * camera as z. Ray casts and captures answer from the nodes as they stand, while contacts are told
 * when a frame runs.
 */
#include "fixture.hpp"
#include "host/drawing/screen.hpp"
#include "host/space/camera_view.hpp"
#include "host/space/collider.hpp"
#include "host/space/mesh_renderer.hpp"

namespace citywalk {
namespace {

class SpaceTest : public HostTest {
 protected:
  SpaceTest() { Stage.Screen.Open({.Width = 375, .Height = 667}); }

  Camera& Eye(glm::vec3 at, glm::vec3 angles = glm::vec3(0)) {
    Node& node = Put("Eye", at);
    node.SetLocalAngles(angles);
    return node.Add<Camera>();
  }
  Node& Put(const char* name, glm::vec3 at) {
    Node& node = Stage.Root.Add(name);
    node.SetLocalPosition(at);
    return node;
  }
  static bool Near(glm::vec3 a, glm::vec3 b) { return glm::distance(a, b) < 0.01f; }
};

TEST_F(SpaceTest, PointsGoToTheScreenAndBack) {
  Camera& ahead = Eye({0, 0, -10});
  ahead.fieldOfView = 90;  // at 10 away it sees 10 up and down
  EXPECT_TRUE(Near(ahead.WorldToScreenPoint({0, 0, 0}), {187.5f, 333.5f, 10}));
  // Half of 90 degrees reaches tan(45) * 10 = 10 up, so this point falls on the upper edge at 667.
  EXPECT_TRUE(Near(ahead.WorldToScreenPoint({0, 10, 0}), {187.5f, 667, 10}));
  Camera& right = Eye({1, 2, 3}, {0, 90, 0});
  // Turned by 90 about y the camera looks along positive x, so a point 5 further in x is in the
  // middle at depth 5.
  EXPECT_TRUE(Near(right.WorldToScreenPoint({6, 2, 3}), {187.5f, 333.5f, 5}));
  Camera& flat = Eye({0, 0, -1000});
  flat.orthographic = true;  // as the pages are drawn
  // The orthographic camera has to agree with the screen's own mapping, whatever the depth: z 500
  // changes the third value to 1500 and nothing else.
  for (glm::vec3 at : {glm::vec3(0), {-375, 667, 0}, {100, 20, 500}})
    EXPECT_TRUE(Near(flat.WorldToScreenPoint(at), {Stage.Screen.FromWorld(at), at.z + 1000}));

  Camera& tilted = Eye({4, -2, 7}, {20, -130, 15});
  for (Camera* camera : {&ahead, &right, &flat, &tilted})
    for (glm::vec3 point : {glm::vec3(0, 0, 1), {375, 0, 20}, {100, 600, 5}}) {
      EXPECT_TRUE(Near(camera->WorldToScreenPoint(camera->ScreenToWorldPoint(point)), point));
      Ray ray = camera->ScreenPointToRay(point);
      // Depth is set to 0 on both sides because a place 9 along the ray has another depth than
      // `point`. Just the place on the screen must agree.
      EXPECT_TRUE(Near({glm::vec2(camera->WorldToScreenPoint(ray.At(9))), 0}, {glm::vec2(point), 0}));
    }
}

TEST_F(SpaceTest, WorldRotationsSurviveTurnedParents) {
  Node& parent = Put("parent", {0, 0, 0});
  parent.SetLocalAngles({10, 200, -30});
  Node& child = parent.Add("child");
  for (glm::vec3 angles : {glm::vec3(0), {40, -100, 70}, {90, 20, 0}, {-90, 0, 180}}) {
    child.SetWorldRotation(Rotation(angles));
    // A quaternion and its negative are the same rotation, so the dot product may be 1 or -1.
    // Comparing angles would fail at a pitch of 90 or -90, where several sets of angles mean one
    // rotation.
    EXPECT_NEAR(std::abs(glm::dot(child.WorldRotation(), Rotation(angles))), 1, 1e-4) << angles.x;
    // The matrix goes through the turned parent, and must send the forward axis the same way as
    // the rotation that was asked for.
    EXPECT_TRUE(Near(glm::mat3(child.ToWorld()) * glm::vec3(0, 0, 1), Rotation(angles) * glm::vec3(0, 0, 1)));
  }
}

TEST_F(SpaceTest, ARayMeetsTheNearestShape) {
  Node &box = Put("box", {0, 0, 5}), &ball = Put("ball", {0, 0, 9}), &around = Put("around", {0, 0, 0});
  box.Add<BoxCollider>().size = {4, 1, 1};
  box.SetLayer(3);
  ball.Add<SphereCollider>().radius = 2;
  around.Add<SphereCollider>().radius = 1;  // the rays start in it
  // Gives the name of the shape that was hit, or an empty string for none. Without a layer, shapes
  // of different layers count.
  auto hit = [](glm::vec3 way, std::optional<int> layer = {}) {
    Collider* found = CastRay({{0, 0, 0}, glm::normalize(way)}, layer);
    return found ? found->node().Name() : "";
  };
  EXPECT_EQ(hit({0, 0, 1}), "box");
  // The box is in layer 3, so a ray for layer 0 passes it and meets the ball behind.
  EXPECT_EQ(hit({0, 0, 1}, 0), "ball");
  // At the box this ray is about 0.8 high and the box reaches 0.5. It passes the ball's centre at
  // about 1.48, within the radius of 2.
  EXPECT_EQ(hit({0, 1.5f, 9}), "ball");  // above the box
  EXPECT_EQ(hit({0, 0, -1}), "");
  EXPECT_EQ(hit({1.9f, 0, 5}), "box");
  box.SetRotation(90);
  // The turn about z leaves the box 1 wide and 4 high, so it ends at x 0.5 and reaches y 2
  // instead.
  EXPECT_EQ(hit({1.9f, 0, 5}), "");
  EXPECT_EQ(hit({0, 1.9f, 5}), "box");
  box.SetActive(false);
  EXPECT_EQ(hit({0, 0, 1}), "ball");
  ball.SetScale(0.1f);
  // The scale counts for the radius: 2 * 0.1 = 0.2 is less than the 1.48 by which the ray passes.
  EXPECT_EQ(hit({0, 1.5f, 9}), "");
}

// Writes down each contact as a sign and the other node's name: "+" for begin, "=" for stay, "-"
// for end.
class Sensor : public ContactSensor {
 public:
  std::string Told;

 private:
  void OnContactBegin(Collider& other) override { Told += "+" + other.node().Name(); }
  void OnContactStay(Collider& other) override { Told += "=" + other.node().Name(); }
  void OnContactEnd(Collider& other) override { Told += "-" + other.node().Name(); }
};
HOST_COMPONENT(Sensor);

TEST_F(SpaceTest, ContactsBeginStayAndEnd) {
  Node &ball = Put("ball", {-5, 0, 0}), &wall = Put("wall", {0, 0, 0});
  ball.Add<SphereCollider>().radius = 1;
  wall.Add<BoxCollider>().size = {2, 2, 2};
  Sensor& sensor = ball.Add<Sensor>();
  auto at = [&](glm::vec3 place) {
    ball.SetLocalPosition(place);
    Frames();
    // Taking the text out leaves it empty, so each step sees what its own frame told.
    return std::exchange(sensor.Told, "");
  };
  // The wall reaches 1 from its centre and the ball has radius 1, so along x they touch when
  // closer than 2.
  EXPECT_EQ(at({-2.1f, 0, 0}), "");
  EXPECT_EQ(at({-1.9f, 0, 0}), "+wall");
  EXPECT_EQ(at({0, 0, 0}), "=wall");
  // The corner at {1, 1} is sqrt(0.8² + 0.8²), about 1.13, from the ball's centre, more than its
  // radius.
  EXPECT_EQ(at({1.8f, 1.8f, 0}), "-wall");  // beside the corner, though the ball's own box would touch it
  wall.SetRotation(45);
  EXPECT_EQ(at({1.6f, 1.6f, 0}), "");
  // Turned by 45 the wall has a corner at x 1.41, which is 0.89 from the ball. In the check
  // before, its flat side was 1.26 away.
  EXPECT_EQ(at({2.3f, 0, 0}), "+wall");
  wall.SetActive(false);
  EXPECT_EQ(at({2.3f, 0, 0}), "-wall");
  wall.SetActive(true);
  EXPECT_EQ(at({2.3f, 0, 0}), "+wall");
  wall.DestroyNow();
  // A wall that is destroyed sends no "-wall", unlike one that is switched off, so begins and ends
  // need not pair up.
  EXPECT_EQ(at({2.3f, 0, 0}), "");
}

TEST_F(SpaceTest, MeshesAreReadFromTheirText) {
  Mesh mesh = Mesh::Read(
      "# a roof\r\nv 0 0 0\nv 2 0 0\nv 2 2 0\nv 0 2 -1\nvt .5 1\nvn 0 0 1\n"
      "f 1/1/1 2//1 3 -1/1\n");
  // A face of four corners becomes two triangles, hence 6. The index -1 means the latest vertex.
  ASSERT_EQ(mesh.Corners.size(), 6u);
  EXPECT_EQ(mesh.Corners[0].Texture, glm::vec2(0.5f, 1));
  EXPECT_EQ(mesh.Corners[0].Normal, glm::vec3(0, 0, -1));
  // The file's z changes its sign on reading, for positions and normals alike: -1 becomes 1.
  EXPECT_EQ(mesh.Corners[5].Position, glm::vec3(0, 2, 1));
  // In turn: missing vertices, too few numbers, a word, nan, a face of two corners, an empty or
  // unknown index, and index 0, as counting starts at 1.
  for (const char* broken : {"f 1 2 3", "v 1 2", "v 1 2 x", "v 1 2 nan", "v 0 0 0\nf 1 1",
                             "v 0 0 0\nf 1/ 1//9 1", "v 0 0 0\nf 0 1 1"})
    EXPECT_THROW(Mesh::Read(broken), std::runtime_error) << broken;
}

TEST_F(SpaceTest, NearThingsHideFarOnes) {
  auto square = std::make_shared<Mesh>(Mesh::Read("v -1 -1 0\nv 1 -1 0\nv 1 1 0\nv -1 1 0\nf 1 2 3 4"));
  auto put = [&](const char* name, glm::vec3 at, Color color) -> MeshRenderer& {
    auto& body = Put(name, at).Add<MeshRenderer>();
    body.mesh = square;
    body.color = color;
    // Without light the mesh's colour reaches the pixel unchanged and can be compared exactly.
    body.lit = false;
    return body;
  };
  constexpr Color kRed{200, 0, 0}, kBlue{0, 0, 200}, kGround{9, 9, 9};
  Camera& camera = Eye({0, 0, 0});
  camera.backgroundColor = kGround;
  Node& view = Stage.Root.Add("View");
  view.SetSize({400, 400});
  view.Add<CameraView>().camera = camera;
  // Captures a single pixel at a place on the canvas. No frames run in this test, so each capture
  // has to show the latest changes.
  auto at = [&](glm::vec2 canvas) {
    return Stage.Screen.Capture({Stage.Screen.FromWorld({canvas, 0}), {1, 1}})->At(0, 0);
  };
  MeshRenderer& red = put("red", {0, 0, 5}, kRed);
  MeshRenderer& blue = put("blue", {1, 0, 8}, kBlue);
  // Blue was added later but is further away, so depth decides and not the order of adding.
  EXPECT_EQ(at({0, 0}), kRed);
  EXPECT_EQ(at({80, 0}), kBlue);
  red.node().SetScale(0);
  EXPECT_EQ(at({0, 0}), kBlue);
  red.node().SetScale(1);
  red.node().SetAlpha(0);
  EXPECT_EQ(at({0, 0}), kBlue);
  red.node().SetAlpha(1);
  // The view reaches 200 to each side: -190 is inside and shows the camera's background, 250 is
  // outside and shows the screen's.
  EXPECT_EQ(at({-190, 0}), kGround);
  EXPECT_EQ(at({250, 0}), Stage.Screen.Ground);
  blue.node().SetLocalPosition({0, 0, 3});
  EXPECT_EQ(at({0, 0}), kBlue);
  blue.node().SetLayer(4);
  camera.layers = {0};
  EXPECT_EQ(at({0, 0}), kRed);
  red.node().SetLocalPosition({0, 0, -5});  // behind the camera
  EXPECT_EQ(at({0, 0}), kGround);
  red.node().SetLocalPosition({0, 0, 0.5f});
  red.node().SetLocalAngles({0, 80, 0});  // through the camera's plane
  // The square reaches from about z -0.48 to 1.48, so the part behind the camera must be cut away
  // without losing the rest.
  EXPECT_EQ(at({0, 0}), kRed);
  camera.node().SetActive(false);
  EXPECT_EQ(at({0, 0}), Stage.Screen.Ground);
}

}  // namespace
}  // namespace citywalk
