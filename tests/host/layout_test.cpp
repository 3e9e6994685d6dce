#include "host/layout/layout.hpp"

#include "fixture.hpp"
#include "host/stage/node_copy.hpp"
#include "host/stage/node_ref.hpp"
#include "host/stage/scene.hpp"

namespace citywalk {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

enum class Side { Left, Right = 5 };
BOOST_DESCRIBE_ENUM(Side, Left, Right)

class TestCaption : public Component {
 public:
  std::string text;
  int size = 20;
  Side side = Side::Left;
  glm::vec4 padding{0};
  FIELDS(TestCaption, Component, text, size, side, padding)
};
HOST_COMPONENT(TestCaption);

struct TestTab {
  std::string Text;
  Ref<Node> Page;
  std::vector<int> Marks;
};
BOOST_DESCRIBE_STRUCT(TestTab, (), (Text, Page, Marks))

// The component isn't the first base, so its fields don't start where the object does.
struct Plain {
  virtual ~Plain() = default;
  int plain = 4;
};
class TestBar : public Plain, public Component {
 public:
  const std::vector<TestTab>& Tabs() const { return _tabs; }
  std::vector<Ref<TestCaption>> captions;
  std::optional<float> height;
  Ref<Node> chosen;

 private:
  std::vector<TestTab> _tabs;
  FIELDS(TestBar, Component, _tabs, captions, height, chosen)
};
HOST_COMPONENT(TestBar);

class TestWideBar : public TestBar {};  // without fields of its own
HOST_COMPONENT(TestWideBar);

class LayoutTest : public HostTest {
 protected:
  LayoutTest() {
    LogWritten().Add({&listener_, [this](const LogLine& line) { Logged.push_back(line.Message); }});
    Files["style"] = R"(<Style>
      <size name="body" value="32"/><size name="margin" value="24"/>
      <text name="title" size="40" side="Right"/>
      <template name="Titled" title="untitled" wide="">
        <TestCaption top="0" Node.height="60" text="$title" style="title">
          <Node name="Line" bottom="0" height="2"/>
          <Node name="Body" top="60"><Content/></Node>
        </TestCaption>
      </template>
      <template name="Page"><Titled title="page" left="margin" right="margin"/></template>
      <template name="Endless"><Node><Endless/></Node></template>
      <template name="Self"><Self/></template>
    </Style>)";
  }
  Node& Load(std::string xml) {
    Files["Screen"] = std::move(xml);
    auto node = Layouts([this](const std::string& name) {
                  auto file = Files.find(name);
                  return file == Files.end() ? std::nullopt : std::optional(file->second);
                }).Load("Screen");
    return node ? Stage.Root.Add(std::move(node)) : Stage.Root;
  }

  std::map<std::string, std::string> Files;
  std::vector<std::string> Logged;

 private:
  Object listener_;
};

TEST_F(LayoutTest, SetsFieldsOfNodesAndComponents) {
  Node& screen = Load(R"(
    <TestBar TestBar.height="3" captions="Head/Title, Foot" chosen="Foot">
      <Node name="Head" active="false" alpha="0.5" scale="0" angle="90" layer="5" z="7">
        <TestCaption name="Title" key="Title" text="你好，$5" size="body" side="Right" padding="0 margin 0 1.5"/>
      </Node>
      <TestWideBar.TestCaption key="Foot" Node.height="80" TestWideBar.height="2" TestCaption.enabled="false" chosen=".">
        <_tabs Text="one" Page="Head" Marks="1, 2"/>
        <_tabs Text="two" Page="Foot/Inner"><marks>3</marks></_tabs>
        <Node name="Inner"/>
      </TestWideBar.TestCaption>
    </TestBar>)");
  EXPECT_THAT(Logged, ElementsAre());
  EXPECT_EQ(screen.Name(), "Screen");
  auto& refs = *screen.Get<NodeRef>();
  Node *head = screen.Find("Head"), *foot = refs["Foot"];
  EXPECT_FALSE(head->ActiveSelf());
  EXPECT_EQ(head->LocalScale(), glm::vec3(0));
  EXPECT_EQ(head->LocalPosition(), glm::vec3(0, 0, 7));
  EXPECT_EQ(head->LocalAngles().z, 90);

  auto* title = refs["Title"]->Get<TestCaption>();
  EXPECT_EQ(title->text, "你好，$5");
  EXPECT_EQ(title->size, 32);
  EXPECT_EQ(title->side, Side::Right);
  EXPECT_EQ(title->padding, glm::vec4(0, 24, 0, 1.5));

  auto* bar = screen.Get<TestBar>();
  EXPECT_EQ(bar->height, 3);
  EXPECT_EQ(bar->plain, 4);
  EXPECT_THAT(bar->captions, ElementsAre(title, foot->Get<TestCaption>()));
  EXPECT_EQ(bar->chosen, foot);
  auto* wide = foot->Get<TestBar>();
  EXPECT_EQ(wide->chosen, foot);
  EXPECT_FALSE(foot->Get<TestCaption>()->Enabled());
  ASSERT_EQ(wide->Tabs().size(), 2u);
  EXPECT_EQ(wide->Tabs()[0].Page, head);
  EXPECT_THAT(wide->Tabs()[0].Marks, ElementsAre(1, 2));
  EXPECT_EQ(wide->Tabs()[1].Page, foot->Find("Inner"));
  EXPECT_THAT(wide->Tabs()[1].Marks, ElementsAre(3));

  EXPECT_EQ(refs["Nobody"], nullptr);
  EXPECT_THAT(Logged, ElementsAre("Nobody没有定义"));
}

TEST_F(LayoutTest, RectanglesAreGivenByEdgesOrSizes) {
  struct Case {
    const char* attributes;
    glm::vec2 low, high;  // corners, counted from the parent's lower left
  };
  for (auto& [attributes, low, high] : std::vector<Case>{
           {"", {0, 0}, {200, 100}},
           {"left='10' top='30'", {10, 0}, {200, 70}},
           {"left='10' right='20' height='40'", {10, 30}, {180, 70}},
           {"left='10' width='50' top='5' height='20'", {10, 75}, {60, 95}},
           {"right='10' width='50' bottom='5' height='20' pivot='0 1'", {140, 5}, {190, 25}},
           {"width='50' height='20' x='3' y='-4' pivot='1 0'", {78, 36}, {128, 56}},
           {"x='1000'", {1000, 0}, {1200, 100}},
           {"anchors='0 1 0.5 1' pivot='0 1' x='8' y='-8' width='-20' height='30'", {8, 62}, {88, 92}},
       }) {
    Node& parent = Stage.Root.Add("p");
    parent.SetSize({200, 100});
    Node& node = Load(fmt::format("<Node {}/>", attributes));
    node.SetParent(parent);
    auto corners = node.WorldCorners();
    EXPECT_EQ(glm::vec2(corners[0]) + glm::vec2(100, 50), low) << attributes;
    EXPECT_EQ(glm::vec2(corners[2]) + glm::vec2(100, 50), high) << attributes;
    EXPECT_THAT(Logged, ElementsAre());
  }
}

TEST_F(LayoutTest, TemplatesAreFilledByTheirUser) {
  Files["Footer"] = "<TestBar TestBar.height='1'><Node key='Tab'/></TestBar>";
  Node& screen = Load(R"(
    <Node>
      <Titled key="Card" title="你好" bottom="20" size="24"><Node key="Inside"/></Titled>
      <Page.TestBar name="Page" top="100"><_tabs Text="a"/><Titled/></Page.TestBar>
      <Include layout="Footer" key="Foot" bottom="0" Node.height="90"/>
    </Node>)");
  EXPECT_THAT(Logged, ElementsAre());
  auto& refs = *screen.Get<NodeRef>();
  Node* card = refs["Card"];
  EXPECT_EQ(card->Get<TestCaption>()->text, "你好");
  EXPECT_EQ(card->Get<TestCaption>()->size, 24);
  EXPECT_EQ(card->Get<TestCaption>()->side, Side::Right);
  EXPECT_EQ(card->Height(), 60);
  EXPECT_EQ(card->OffsetMin().y, 20);
  EXPECT_EQ(refs["Inside"], card->Find("Body/Inside"));

  Node* page = screen.Find("Page");
  EXPECT_EQ(page->Get<TestCaption>()->text, "page");
  EXPECT_EQ(page->OffsetMax(), glm::vec2(-24, -100));
  EXPECT_EQ(page->Get<TestBar>()->Tabs().size(), 1u);
  EXPECT_EQ(page->Find("Body")->Child(0)->Get<TestCaption>()->text, "untitled");

  Node* foot = refs["Foot"];
  EXPECT_EQ(foot->Name(), "Footer");
  EXPECT_EQ(foot->Height(), 90);
  EXPECT_EQ((*foot->Get<NodeRef>())["Tab"], foot->Child(0));  // each layout has its own keys
}

TEST_F(LayoutTest, AMistakeIsNamedWithItsLineAndCostsOnlyItself) {
  for (auto& [xml, message] : std::map<std::string, std::string>{
           {"\n<TestCaption txet='a'/>", "Screen.xml:3: nothing here has a field txet"},
           {"<TestCaption size='big'/>", "Screen.xml:2: \"big\" is no whole number that fits"},
           {"<TestCaption side='Up'/>", "\"Up\" is none of Left, Right"},
           {"<TestBar height='1'/>", "height fits several things here: write TestBar.height"},
           {"<TestBar chosen='Gone'/>", "no node is called Gone from here"},
           {"<TestBar captions='.'/>", ". has no component of the kind wanted here"},
           {"<TestBar><_tabs Txet='a'/></TestBar>", "_tabs has no field Txet"},
           {"<TestBar><pages/></TestBar>", "nothing here has a list pages"},
           {"<TestCaptoin text='a'/>", "no component or template is called TestCaptoin"},
           {"<Node left='1' right='2' width='3'/>", "width is one length too many"},
           {"<Node key='Good'/>", "the key Good is taken"},
           {"<Node style='loud'/>", "no text style is called loud"},
           {"<Include layout='Gone'/>", "no layout is called Gone"},
           {"<Include layout='Screen'/>", "has no end"},
           {"<Endless/>", "has no end"},
           {"<Self/>", "has no end"},
       }) {
    Logged.clear();
    Node& screen = Load("<Node><Node key='Good'/>\n" + xml + "<TestCaption key='Last' text='fine'/></Node>");
    EXPECT_THAT(Logged, ElementsAre(HasSubstr(message))) << xml;
    ASSERT_TRUE(screen.Find("Last")) << xml;
    EXPECT_EQ(screen.Find("Last")->Get<TestCaption>()->text, "fine");
  }
  Logged.clear();
  Load("<Node>\n<Node></Nod></Node>");
  EXPECT_THAT(Logged, ElementsAre("Screen.xml:2: Start-end tags mismatch"));
}

TEST_F(LayoutTest, AnEmptyReferenceTakesItsKeyOrSaysWhoseItIs) {
  Node& screen = Load(R"(
    <Node>
      <TestBar.NodeRef name="Keyed"><Node key="Chosen"/></TestBar.NodeRef>
      <TestBar name="Empty"/>
    </Node>)");
  EXPECT_EQ(screen.Find("Keyed")->Get<TestBar>()->chosen, screen.Find("Keyed/Chosen"));
  for (Node* each : {screen.Find("Empty"), &screen.Add(Copy(*screen.Find("Empty")))}) try {
      each->Get<TestBar>()->chosen->Name();
      ADD_FAILURE() << "nothing is there";
    } catch (const std::logic_error& error) {
      EXPECT_THAT(error.what(), HasSubstr("TestBar.chosen"));
    }
}

TEST_F(LayoutTest, ACopyPointsIntoItself) {
  Node& screen = Load(R"(
    <Node>
      <Node name="Other"/>
      <NodeRef.TestBar name="Row" TestBar.height="5" left="10" width="50" z="3" active="false" captions="Text" chosen="Other">
        <_tabs Text="one" Page="Text" Marks="4"/>
        <TestCaption key="Text" text="row" TestCaption.enabled="false"/>
      </NodeRef.TestBar>
    </Node>)");
  Node* row = screen.Find("Row");
  Node& copy = screen.Add(Copy(*row));
  row->DestroyNow();
  Frames();
  EXPECT_THAT(Logged, ElementsAre());
  Node* text = copy.Find("Text");
  auto* bar = copy.Get<TestBar>();
  EXPECT_EQ(text->Get<TestCaption>()->text, "row");
  EXPECT_FALSE(text->Get<TestCaption>()->Enabled());
  EXPECT_EQ(bar->height, 5);
  EXPECT_THAT(bar->captions, ElementsAre(text->Get<TestCaption>()));
  EXPECT_EQ(bar->Tabs().at(0).Page, text);
  EXPECT_EQ(bar->chosen, screen.Find("Other"));
  EXPECT_EQ((*copy.Get<NodeRef>())["Text"], text);
  EXPECT_FALSE(copy.ActiveSelf());
  EXPECT_EQ(copy.Width(), 50);
  EXPECT_EQ(copy.LocalPosition(), glm::vec3(-750 / 2 + 10 + 25, 0, 3));
}

TEST_F(LayoutTest, ASceneTakesTheLastOnesPlace) {
  auto scene = [](std::string child) {
    auto node = std::make_unique<Node>("Start");
    node->Add(std::move(child));
    return node;
  };
  Ref<Node> first = OpenScene(scene("Logo")), logo = first->Child(0);
  KeepAcrossScenes(first->Add("Popups"));
  Node& second = OpenScene(scene("Map"));
  EXPECT_FALSE(first || logo);
  EXPECT_TRUE(Stage.Find("Popups"));
  EXPECT_EQ(Stage.Find("Start/Map"), second.Child(0));
  OpenScene(scene("Street"), true);
  EXPECT_EQ(Stage.Find("Start/Map"), second.Child(0));
}

}  // namespace
}  // namespace citywalk
