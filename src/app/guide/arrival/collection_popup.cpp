#include "app/guide/arrival/collection_popup.hpp"

#include "app/ar/cards/pd_explore_figure_item.hpp"
#include "app/town/lines/line_service.hpp"
#include "host/stage/node_ref.hpp"
#include "records/lookup.hpp"

namespace citywalk {
HOST_COMPONENT(CollectionPopup);

namespace {

// The line's own list knows best what is owned.
bool Owned(const FigureResultDto& card) {
  auto known = Lookup(LineService::Instance->Cards.dictFigure(), card.explore_id);
  return known ? known->is_obtain : card.is_obtain;
}

void ShowCard(const SharedFigure& card, Node& row, Scope& filling) {
  card->is_obtain = Owned(*card);
  row.Get<PdExploreFigureItem>()->Show(card, filling);
  auto& parts = *row.Get<NodeRef>();
  parts["Mark"]->SetActive(card->is_obtain);
  parts["Name"]->Get<Label>()->SetText(card->is_obtain ? card->name : card->un_name);
}

}  // namespace

void CollectionPopup::show(Scope& opening) {
  constexpr int kMost = 80;
  showTask(opening, kMost);
  ask(opening);
  auto cards = behavior().props.value_or(std::vector<SharedFigure>());
  std::erase(cards, nullptr);
  itemList->Fill(cards, ShowCard);
  allowSubmit(std::ranges::all_of(cards, &FigureResultDto::is_obtain, &SharedFigure::operator*));
}

}  // namespace citywalk
