#include "host/controls/input_field.hpp"

#include "fixture.hpp"
#include "host/input/clipboard.hpp"
#include "host/input/input.hpp"
#include "host/input/touch_area.hpp"
#include "host/stage/node_copy.hpp"

namespace citywalk {
namespace {

class InputFieldTest : public HostTest {
 protected:
  InputFieldTest() : Field(Stage.Root.Add("Field").Add<InputField>()) {
    Field.node().SetSize({348, 88});
    Field.node().Add<TouchArea>();
    Field.onValueChanged.Add(&Field, [this](const std::string& text) { Log += text + ";"; });
    Field.onEndEdit.Add(&Field, [this](const std::string& text) {
      Log += fmt::format("end {} {};", text, static_cast<int>(Field.EndedBy()));
    });
    Frames();
  }
  ~InputFieldTest() override { Field.node().DestroyNow(); }
  void Tap(glm::vec2 at) {
    Stage.Input.Press(0, at);
    Stage.Input.Release(0, at);
    Frames();
  }
  void Type(const std::string& text) {
    Stage.Input.Type(text);
    Frames();
  }
  void Press(Key key, bool shift = false, bool control = false) {
    Stage.Input.KeyDown({key, shift, control});
    Stage.Input.KeyUp({key, shift, control});
    Frames();
  }
  std::string Shown() { return Field.node().GetBelow<InputText>().front()->Text(); }

  InputField& Field;
  std::string Log;
};

}  // namespace

TEST_F(InputFieldTest, TakesTextWhileItHasTheFocus) {
  Type("x");
  Tap({0, 0});
  EXPECT_TRUE(Field.IsFocused());
  EXPECT_TRUE(Stage.Input.Keyboard().has_value());
  Type("青枫");
  Press(Key::Left);
  Type("1");
  Press(Key::Backspace);
  Press(Key::Enter);
  Type("x");
  EXPECT_EQ(Log, "青枫;青1枫;青枫;end 青枫 1;");
  EXPECT_FALSE(Stage.Input.Keyboard().has_value());
}

TEST_F(InputFieldTest, TellsHowItWasLeft) {
  Tap({0, 0});
  Press(Key::Escape);
  EXPECT_TRUE(Stage.Input.BackWentDown());
  Tap({0, 0});
  Tap({0, 500});
  Tap({0, 0});
  Type("好\n");  // as a journey types it
  Tap({0, 0});
  Press(Key::Escape);
  EXPECT_FALSE(Stage.Input.BackWentDown());
  Tap({0, 0});
  Field.node().SetActive(false);
  EXPECT_EQ(Log, "end  2;end  3;好;end 好 1;end 好 2;end 好 3;");
  EXPECT_EQ(Stage.Input.Selected(), nullptr);
}

TEST_F(InputFieldTest, ShowsWhatTheInputMethodIsWorkingAt) {
  Tap({0, 0});
  Type("去");
  Stage.Input.Compose("wen chang", 9);
  Frames();
  EXPECT_EQ(Shown(), "去wen chang");
  Press(Key::Backspace);  // the input method's
  EXPECT_EQ(Field.Text(), "去");
  Stage.Input.Compose("", 0);
  Type("文昌阁");
  EXPECT_EQ(Shown(), "去文昌阁");
  EXPECT_EQ(Log, "去;去文昌阁;");
}

TEST_F(InputFieldTest, CopiesAndPastesTheSelection) {
  Tap({0, 0});
  Type("青枫漫游");
  Press(Key::Home);
  Press(Key::Right, true);
  Press(Key::Right, true);
  Press(static_cast<Key>('x'), false, true);
  EXPECT_EQ(ClipboardText(), "青枫");
  Press(Key::End);
  Press(static_cast<Key>('v'), false, true);
  EXPECT_EQ(Field.Text(), "漫游青枫");
  Press(static_cast<Key>('a'), false, true);
  EXPECT_EQ(Field.SelectionAnchor(), 0);
  EXPECT_EQ(Field.CaretPosition(), 4);
  Type("x");
  EXPECT_EQ(Field.Text(), "x");
}

TEST_F(InputFieldTest, TappingPlacesTheCaret) {
  Field.SetText("青枫漫游");
  Tap({-174 + 24 + 66, 0});
  EXPECT_EQ(Field.CaretPosition(), 2);
  Field.SetText("青枫漫游实景数字剧本游合同长过输入框");
  Tap({140, 0});
  Press(Key::End);
  Frames();
  Tap({140, 0});  // the text has moved
  EXPECT_GE(Field.CaretPosition(), 17);
}

TEST_F(InputFieldTest, CodeSetsItToo) {
  Field.SetTextSilently("a");
  EXPECT_EQ(Log, "");
  Field.SetText("a");
  EXPECT_EQ(Log, "");
  Field.SetText("b");
  EXPECT_EQ(Log, "b;");
  Field.SetText("");
  Field.SetPlaceholder("请输入昵称");
  EXPECT_EQ(Shown(), "请输入昵称");
  Field.SetInteractable(false);
  Tap({0, 0});
  EXPECT_FALSE(Field.IsFocused());
}

TEST_F(InputFieldTest, ACopyIsAFieldOfItsOwn) {
  Field.SetText("青枫");
  Node& copy = Stage.Root.Add(Copy(Field.node()));
  copy.SetAnchoredPosition({0, 300});
  EXPECT_EQ(copy.Get<InputField>()->Text(), "青枫");
  Tap({0, 300});
  Type("漫游");
  EXPECT_EQ(copy.Get<InputField>()->Text(), "青枫漫游");
  EXPECT_EQ(copy.GetBelow<InputText>().size(), 1u);
  EXPECT_EQ(Shown(), "青枫");
}

}  // namespace citywalk
