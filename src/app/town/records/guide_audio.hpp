#pragma once
#include <boost/describe.hpp>
#include <string>
#include <vector>

namespace citywalk {

// The figure whose voice guides along a line.
struct Talent {
  int id = 0;
  std::string name, image;
};
BOOST_DESCRIBE_STRUCT(Talent, (), (id, name, image))

// What is heard near a place of a line.
struct TourismLineAudioInfo {
  std::string gps;       // the place, as the map's points give it
  bool is_more = false;  // more than once
  int type = 0;          // 2: anywhere, 3: at a station
  int order = 0;
  std::vector<std::string> audio;  // one after the other
};
BOOST_DESCRIBE_STRUCT(TourismLineAudioInfo, (), (gps, is_more, type, order, audio))

// All that is heard along a line.
struct TourismLineAudio {
  int id = 0, tourism_line_id = 0;
  citywalk::Talent talent;
  std::string name;
  std::string introduce_audio, welcome_audio;
  std::string not_arrived_audio;  // for a visitor who is elsewhere
  std::string common_audio;       // ids of the area's own audios that stay on: "3,7"
  std::vector<TourismLineAudioInfo> audio_info;
};
BOOST_DESCRIBE_STRUCT(TourismLineAudio, (),
                      (id, tourism_line_id, talent, name, introduce_audio, welcome_audio, not_arrived_audio,
                       common_audio, audio_info))

enum class GpsAudioType { All, Common, Point };

struct GpsAudioItem {
  int id = 0, order = 0, type_id = 0;
  std::string audio;
};
BOOST_DESCRIBE_STRUCT(GpsAudioItem, (), (id, order, type_id, audio))

// What is heard near a place of an area, whatever the line.
struct GpsAudio {
  int id = 0;
  GpsAudioType type = GpsAudioType::All;
  std::string gps;  // "longitude,latitude"
  bool is_explore = false, is_more = false;
  std::vector<GpsAudioItem> gps_audio_item;
};
BOOST_DESCRIBE_STRUCT(GpsAudio, (), (id, type, gps, is_explore, is_more, gps_audio_item))

}  // namespace citywalk
