#pragma once
#include "app/story/dialogue/story_card.hpp"
#include "app/town/records/figure_dto.hpp"
#include "framework/screens/base_gui.hpp"
#include "host/controls/input_field.hpp"
#include "ui/choices/add_num_ctr.hpp"
#include "ui/choices/code_numbers.hpp"
#include "ui/lists/loop_list.hpp"

namespace citywalk {

// Two players of a story swap cards: both type the same code, each offers a card, both agree. Opens with the
// exploration point whose card comes first, or with nothing.
class CluesExchangeGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;
  void OnDisappearStart() override;

 private:
  enum class State { SelectFigure, WaitOtherSelect, AgreeResult, WaitOtherAgree };

  // The code
  void meet();
  Task<> waitForOther(Scope& waiting);
  void begin();

  // The cards
  std::vector<SharedFigure> ownCards() const;
  void showCard();
  void show(State state);
  Task<> askToAgree(Scope&);
  void goOn();
  void selected();
  void takenBack();
  void otherSelected(const Args& args);
  void otherAgreed();
  void complete();
  void showOffer(Scope& showing, const FigureResultDto& card, int number);

  void leave();
  void reconnected();

  Ref<Node> cipherPanel, exchangeFigurePanel, sureBtn, waitMatch;
  Ref<InputField> inputCode;
  Ref<CodeNumbers> code;
  Ref<Label> countDownText, introText;
  Ref<LoopList> cards;
  Ref<Node> choice, offer;  // of the own cards; the one that was offered
  Ref<StoryCard> offeredCard;
  Ref<AddNumCtr> inputNum;
  Ref<Label> exchangeTittleText, exchangeText, stateText;
  Ref<Node> nextBtn;
  FIELDS(CluesExchangeGui, BaseGui, cipherPanel, exchangeFigurePanel, sureBtn, waitMatch, inputCode, code,
         countDownText, introText, cards, choice, offer, offeredCard, inputNum, exchangeTittleText,
         exchangeText, stateText, nextBtn)

  std::vector<SharedFigure> cards_;
  SharedFigure offered_;  // by the visitor, so many
  int number_ = 0;
  State state_{};
  bool otherIsSelect_ = false, otherAgrees_ = false;
  double answerBy_ = 0;  // of the server, by the app's clock; 0: nothing was asked
  Scope waiting_{*this};
};

}  // namespace citywalk
