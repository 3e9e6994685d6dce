#pragma once
#include "assets/texture_2d_cache_tools.hpp"
#include "host/text/label.hpp"
#include "records/awards.hpp"
#include "ui/lists/irregular_table_view_cell.hpp"

namespace citywalk {

// The card of an award that the visitor owns. A tap leads to its use.
class AwardItem : public IrregularTableViewCell {
 public:
  void SetAward(const AwardDto& award, Scope& filling);
  static std::string TimeText(const AwardDto& award);  // until when it counts

 private:
  static void tapped(const AwardDto& award);

  Ref<Image> awardBg;
  Ref<Label> awardName, awardTime, awardText;
  Color ready, over;  // of the last one
  FIELDS(AwardItem, IrregularTableViewCell, awardBg, awardName, awardTime, awardText, ready, over)
  Texture2DCacheTools::Names cachedTextures_;
};

}  // namespace citywalk
