#pragma once
#include <glm/glm.hpp>
#include <memory>
#include <optional>

#include "records/levels.hpp"

namespace citywalk {

enum class FigureType { Building, Person, Object, Music };

// The card of a figure, which a point of a line awards. All lists hold the same object.
struct FigureResultDto {
  int id = 0;
  std::string name, intro, explain, figure_picture, circle_icon, share_image, back_picture;
  std::string detail_images, figure_label;
  FigureType figure_type{};
  int explore_id = 0;  // the point that awards it
  std::string explore_image, explore_name;
  bool is_obtain = false;
  std::string pos_in_unity;  // "x,y"
  std::string image_name, model_name, dialog_bg, intro_anination, tag;
  bool is_check = false;  // the visitor has looked at it
  std::string icon_for_set_meal, brief, intro_origin, audio;
  std::optional<std::vector<AwardResult>> award;
  std::string image_uninfo, head_img, not_clue_img, not_info_img;
  std::string un_name_ar, un_collect_ar, un_image_ar, un_image, un_name, un_collect;  // until it is owned
  int number = 0;                                                                     // that are owned
  std::string play_role_msg, proper_img;
  int exchangeable = 0;
  int listorder = 0;
  int role_dlg_id = 0;  // 0: nothing to talk about
  bool hasTip = false;  // there is something new to talk about

  bool Held() const { return is_obtain && number > 0; }
  void Obtain() {
    is_obtain = true;
    number = std::max(number, 1);
  }
  std::optional<glm::vec2> Pos() const;
};
BOOST_DESCRIBE_STRUCT(FigureResultDto, (),
                      (id, name, intro, explain, figure_picture, circle_icon, share_image, back_picture,
                       detail_images, figure_label, figure_type, explore_id, explore_image, explore_name,
                       is_obtain, pos_in_unity, image_name, model_name, dialog_bg, intro_anination, tag,
                       is_check, icon_for_set_meal, brief, intro_origin, audio, award, image_uninfo, head_img,
                       not_clue_img, not_info_img, un_name_ar, un_collect_ar, un_image_ar, un_image, un_name,
                       un_collect, number, play_role_msg, proper_img, exchangeable, listorder, role_dlg_id))
using SharedFigure = std::shared_ptr<FigureResultDto>;

enum class ReceiveType { Unable, CanGet, IsGot };

// A reward for so many cards of a set.
struct PackageAward {
  int ar_figure_award_id = 0;
  int ar_figure_id = 0;  // of the set
  int step = 0;
  int condition_value = 0;  // cards
  std::optional<std::vector<AwardResult>> awards;
  ReceiveType receive_type{};

  bool isGot() const { return receive_type == ReceiveType::IsGot; }
  bool canGet() const { return receive_type == ReceiveType::CanGet; }
};
BOOST_DESCRIBE_STRUCT(PackageAward, (),
                      (ar_figure_award_id, ar_figure_id, step, condition_value, awards, receive_type))

// A set of cards.
struct FigureSetmealDetailResultDto {
  int ar_figure_id = 0;
  std::string name, cover, background;
  int level = 0;
  int figures_count = 0, figures_user_count = 0, ar_figure_user_count = 0;
  std::optional<std::vector<SharedFigure>> figures;
  std::optional<std::vector<std::shared_ptr<PackageAward>>> ar_figure_awards;
};
BOOST_DESCRIBE_STRUCT(FigureSetmealDetailResultDto, (),
                      (ar_figure_id, name, cover, background, level, figures_count, figures_user_count,
                       ar_figure_user_count, figures, ar_figure_awards))

// A set in the list of all.
struct FigureSetmealResultDto {
  int package_id = 0;
  int user_line_id = 0;  // the visitor's own line of it; 0: none
  int tourism_line_id = 0;
  int user_travel_package_id = 0;  // the visitor's own copy; 0: locked
  std::string name, cover, background;
  int level = 0, figures_count = 0, figures_user_count = 0;
  bool is_multi_role = false;
};
BOOST_DESCRIBE_STRUCT(FigureSetmealResultDto, (),
                      (package_id, user_line_id, tourism_line_id, user_travel_package_id, name, cover,
                       background, level, figures_count, figures_user_count, is_multi_role))

// How many cards of a kind the visitor has.
struct UserFigureTypeSumDto {
  FigureType type{};
  std::string name;
  int num = 0;
};
BOOST_DESCRIBE_STRUCT(UserFigureTypeSumDto, (), (type, name, num))

// A card together with the set that it belongs to.
struct FigureExploreResultDto {
  int id = 0;
  std::string name, intro, explain, figure_picture, circle_icon, share_image, back_picture;
  std::string detail_images, figure_label;
  FigureType figure_type{};
  int explore_id = 0;
  std::string explore_image, explore_name;
  bool is_obtain = false;
  std::string pos_in_unity;
  bool is_check = false;
  std::string icon_for_set_meal, brief, intro_origin, audio;
  int packageId = 0;
  std::shared_ptr<FigureSetmealDetailResultDto> setmealDetail;

  std::optional<glm::vec2> Pos() const;
};
BOOST_DESCRIBE_STRUCT(FigureExploreResultDto, (),
                      (id, name, intro, explain, figure_picture, circle_icon, share_image, back_picture,
                       detail_images, figure_label, figure_type, explore_id, explore_image, explore_name,
                       is_obtain, pos_in_unity, is_check, icon_for_set_meal, brief, intro_origin, audio,
                       packageId, setmealDetail))

}  // namespace citywalk
