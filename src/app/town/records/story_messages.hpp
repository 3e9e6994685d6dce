#pragma once
#include <boost/describe.hpp>
#include <string>
#include <vector>

namespace citywalk {

// What travels in the `data` of the story's frames. uid is a user, rid a role, eid an exploration point, mid
// a figure card.

// From the app

struct ProtoPlaceDto {
  std::string room;
  std::vector<double> location;  // longitude, latitude, rotation of the marker
};
BOOST_DESCRIBE_STRUCT(ProtoPlaceDto, (), (room, location))

struct SProtocolRoomCheck {};
BOOST_DESCRIBE_STRUCT(SProtocolRoomCheck, (), ())
struct ProtoResume {};
BOOST_DESCRIBE_STRUCT(ProtoResume, (), ())

struct ProtoRoomJoin {
  std::string cipher;
  int tline_id = 0, player_num = 0, uline_id = 0;
};
BOOST_DESCRIBE_STRUCT(ProtoRoomJoin, (), (cipher, tline_id, player_num, uline_id))

struct ProtoRoleDto {
  int rid = 0;
  std::string room;
  int uline_id = 0;
};
BOOST_DESCRIBE_STRUCT(ProtoRoleDto, (), (rid, room, uline_id))
using SProtoReRoleDto = ProtoRoleDto;

struct SProtocolRoomLeaveRoom {
  std::string room;
  int tline_id = 0, uline_id = 0;
};
BOOST_DESCRIBE_STRUCT(SProtocolRoomLeaveRoom, (), (room, tline_id, uline_id))

// The room alone
struct SProtocolRoomDismissRoom {
  std::string room;
};
BOOST_DESCRIBE_STRUCT(SProtocolRoomDismissRoom, (), (room))
using SProtocolTmpLeaveRoom = SProtocolRoomDismissRoom;
using ProtoOpenTicket = SProtocolRoomDismissRoom;
using ProtoStartPoll = SProtocolRoomDismissRoom;

struct ProtoRoleJudge {
  int rid = 0;
  std::string room;
};
BOOST_DESCRIBE_STRUCT(ProtoRoleJudge, (), (rid, room))

struct ProtoAnswerPoll {
  std::string room;
  int answer = 0;
};
BOOST_DESCRIBE_STRUCT(ProtoAnswerPoll, (), (room, answer))

struct ETriggerDto {
  std::string room;
  int eid = 0;
};
BOOST_DESCRIBE_STRUCT(ETriggerDto, (), (room, eid))

struct SProtocolTradeCipher {
  int cipher = 0, tline_id = 0;
  std::string room;
};
BOOST_DESCRIBE_STRUCT(SProtocolTradeCipher, (), (cipher, tline_id, room))

struct SProtocolTradeSelectItem {
  std::string tmp_room;
  int eid = 0, mid = 0, num = 0;
};
BOOST_DESCRIBE_STRUCT(SProtocolTradeSelectItem, (), (tmp_room, eid, mid, num))

struct SProtocolTradeReSelectItem {
  std::string tmp_room;
};
BOOST_DESCRIBE_STRUCT(SProtocolTradeReSelectItem, (), (tmp_room))

struct SProtocolTradeConfirmItem {
  std::string tmp_room;
  int eid = 0, num = 0, mid = 0, uline_id = 0;
};
BOOST_DESCRIBE_STRUCT(SProtocolTradeConfirmItem, (), (tmp_room, eid, num, mid, uline_id))

struct SProtocolTradeCancel {
  std::string tmp_room, room;
  int cipher = 0;
};
BOOST_DESCRIBE_STRUCT(SProtocolTradeCancel, (), (tmp_room, room, cipher))

// From the server

struct BPlaceDto {
  int user_id = 0;
  std::vector<double> location;  // as in ProtoPlaceDto
};
BOOST_DESCRIBE_STRUCT(BPlaceDto, (), (user_id, location))

struct BETriggerDto {
  int uid = 0, eid = 0;
};
BOOST_DESCRIBE_STRUCT(BETriggerDto, (), (uid, eid))

// One player, by name too
struct BUserOfflineDto {
  int uid = 0;
  std::string nickname;
};
BOOST_DESCRIBE_STRUCT(BUserOfflineDto, (), (uid, nickname))
using BProtocolTmpBackGame = BUserOfflineDto;

struct BOtherUser {
  int uid = 0, rid = 0;
};
BOOST_DESCRIBE_STRUCT(BOtherUser, (), (uid, rid))
using BProtoRoleDto = BOtherUser;
using BProtoReRoleDto = BOtherUser;

// Whoever comes back during a vote hears how many milliseconds it still lasts.
struct ProtoBRoleJudge {
  int uid = 0, rid = 0, left_time = 0;
};
BOOST_DESCRIBE_STRUCT(ProtoBRoleJudge, (), (uid, rid, left_time))

struct BTriggerTimes {
  int eid = 0, times = 0;
};
BOOST_DESCRIBE_STRUCT(BTriggerTimes, (), (eid, times))

struct BResumeRoomDto {
  int current_room_num = 0, rid = 0;
  std::string room;
  int uline_id = 0;
  std::vector<BOtherUser> other_users;
  std::vector<BTriggerTimes> trigger_times;
};
BOOST_DESCRIBE_STRUCT(BResumeRoomDto, (), (current_room_num, rid, room, uline_id, other_users, trigger_times))

struct BUsers {
  int uid = 0;
  std::string avatar, nickname;
};
BOOST_DESCRIBE_STRUCT(BUsers, (), (uid, avatar, nickname))

struct BJoinRoomDto {
  std::string room;
  int tline_id = 0;
  int left_num = 0;  // places that are still free
  int left_time = 0;
  std::vector<BUsers> users;
  std::vector<BTriggerTimes> trigger_times;  // what the others have found, for whoever comes late
};
BOOST_DESCRIBE_STRUCT(BJoinRoomDto, (), (room, tline_id, left_num, left_time, users, trigger_times))

// One player alone
struct BLeaveRoomDto {
  int uid = 0;
};
BOOST_DESCRIBE_STRUCT(BLeaveRoomDto, (), (uid))
using BProtocolRoomDismissRoom = BLeaveRoomDto;
using BProtocolTmpLeaveRoom = BLeaveRoomDto;
using ProtoBOpenTicket = BLeaveRoomDto;
using ProtoBStartPoll = BLeaveRoomDto;
using BProtocolTradeCancel = BLeaveRoomDto;
using BProtocolTradeReSelectItem = BLeaveRoomDto;

struct BProtocolRoomCheck {
  std::string room;
  int uline_id = 0;
};
BOOST_DESCRIBE_STRUCT(BProtocolRoomCheck, (), (room, uline_id))

struct ProtoBAnswerPoll {
  int uid = 0, answer = 0;
};
BOOST_DESCRIBE_STRUCT(ProtoBAnswerPoll, (), (uid, answer))

struct BProtocolTradeCipher {
  std::vector<int> uids;
  std::string tmp_room;
  int ready = 0;
};
BOOST_DESCRIBE_STRUCT(BProtocolTradeCipher, (), (uids, tmp_room, ready))

struct BProtocolTradeSelectItem {
  int uid = 0, eid = 0, mid = 0, num = 0;
};
BOOST_DESCRIBE_STRUCT(BProtocolTradeSelectItem, (), (uid, eid, mid, num))

}  // namespace citywalk
