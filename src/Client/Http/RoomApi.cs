using System.Diagnostics;
using ChatRoom;
using Vorna.Promise;
using Web;

namespace Vorna;

/// <summary>The calls of the room API.</summary>
[StackTraceHidden]
public static class RoomApi
{
    public static Promise<RespFindRoom> RoomFind(ReqFindMyRoom data) => Send<ReqFindMyRoom, RespFindRoom>(data, RoomApiProtocal.RoomFind);

    public static Promise<RespCreateRoom> RoomCreate(ReqCreateRoom data) => Send<ReqCreateRoom, RespCreateRoom>(data, RoomApiProtocal.RoomCreate);

    public static Promise<RespRoomList> RoomListPopular(ReqRoomList data) => Send<ReqRoomList, RespRoomList>(data, RoomApiProtocal.RoomListPopular);

    public static Promise<RespRoomList> RoomListNew(ReqRoomList data) => Send<ReqRoomList, RespRoomList>(data, RoomApiProtocal.RoomListNew);

    public static Promise<RespRoomList> RoomFlistFollow(ReqRoomList data) => Send<ReqRoomList, RespRoomList>(data, RoomApiProtocal.RoomFlistFollow);

    public static Promise<RespRoomList> RoomListJoined(ReqRoomList data) => Send<ReqRoomList, RespRoomList>(data, RoomApiProtocal.RoomListJoined);

    public static Promise<RespPropList> RoomProp(ReqPropList data) => Send<ReqPropList, RespPropList>(data, RoomApiProtocal.RoomProp);

    public static Promise<RespLabelList> RoomLabels(ReqLabel data) => Send<ReqLabel, RespLabelList>(data, RoomApiProtocal.RoomLabels);

    public static Promise<RespRoomTypeInfo> RoomTypeInfo(ReqRoomTypeInfo data) => Send<ReqRoomTypeInfo, RespRoomTypeInfo>(data, RoomApiProtocal.RoomTypeInfo);

    public static Promise<RespUpgradeRoom> RoomUpgrade(ReqUpgradeRoom data) => Send<ReqUpgradeRoom, RespUpgradeRoom>(data, RoomApiProtocal.RoomUpgrade);

    public static Promise<RespRoomExpInfo> RoomExpInfo(ReqRoomExpInfo data) => Send<ReqRoomExpInfo, RespRoomExpInfo>(data, RoomApiProtocal.RoomExpInfo);

    public static Promise<RespS3UploadUrl> ReqS3UploadUrl(ReqS3UploadUrl data) => Send<ReqS3UploadUrl, RespS3UploadUrl>(data, RoomApiProtocal.RoomS3UploadUrl);

    public static Promise<RespUpdateRoomSetting> RoomSettingUp(ReqUpdateRoomSetting data) => Send<ReqUpdateRoomSetting, RespUpdateRoomSetting>(data, RoomApiProtocal.RoomSettingUp);

    public static Promise<RespUpdateRoomSetting> RoomSettingAllLive(ReqSetAllLive data) => Send<ReqSetAllLive, RespUpdateRoomSetting>(data, RoomApiProtocal.RoomSettingAllLive);

    public static Promise<RespRoomOnlineCnt> RoomOnline(ReqRoomOnlineCnt data) => Send<ReqRoomOnlineCnt, RespRoomOnlineCnt>(data, RoomApiProtocal.RoomOnline);

    public static Promise<RespFollowRoom> RoomFollow(ReqFollowRoom data) => Send<ReqFollowRoom, RespFollowRoom>(data, RoomApiProtocal.RoomFollow);

    public static Promise<RespBannerList> RoomBanner(ReqBannerList data) => Send<ReqBannerList, RespBannerList>(data, RoomApiProtocal.RoomBanner);

    public static Promise<RespRoomInfo> RoomRoomInfo(ReqRoomInfo data) => Send<ReqRoomInfo, RespRoomInfo>(data, RoomApiProtocal.RoomRoomInfo);

    public static Promise<RespRoomMemberList> RoomMembers(ReqRoomMemberList data) => Send<ReqRoomMemberList, RespRoomMemberList>(data, RoomApiProtocal.RoomMembers);

    public static Promise<RespRoomMemberSearch> RoomMemberSearch(ReqRoomMemberSearch data) => Send<ReqRoomMemberSearch, RespRoomMemberSearch>(data, RoomApiProtocal.RoomMemberSearch);

    public static Promise<RespRoomWageInfo> RoomWageInfo(ReqRoomWageInfo data) => Send<ReqRoomWageInfo, RespRoomWageInfo>(data, RoomApiProtocal.RoomWageInfo);

    public static Promise<RespRoomActivity> RoomActivity(ReqRoomActivity data) => Send<ReqRoomActivity, RespRoomActivity>(data, RoomApiProtocal.RoomActivity);

    public static Promise<RespS3UploadInfo> RoomS3UploadInfo(ReqS3UploadInfo data) => Send<ReqS3UploadInfo, RespS3UploadInfo>(data, RoomApiProtocal.RoomS3UploadInfo);

    public static Promise<RespRoomList> RoomListRecommended(ReqRoomList data) => Send<ReqRoomList, RespRoomList>(data, RoomApiProtocal.RoomListRecommended);

    public static Promise<RespRoomDues> RoomDues(ReqRoomDues data) => Send<ReqRoomDues, RespRoomDues>(data, RoomApiProtocal.RoomDues, isForAnywhere: true);

    public static Promise<RespRoomContribRank> RoomContribRank(ReqRoomContribRank data) => Send<ReqRoomContribRank, RespRoomContribRank>(data, RoomApiProtocal.RoomContribRank);

    public static Promise<RespRoomContribSum> RoomContribSum(ReqRoomContribSum data) => Send<ReqRoomContribSum, RespRoomContribSum>(data, RoomApiProtocal.RoomContribSum);

    public static Promise<RespRank> RoomDiamondRank(ReqRank data) => Send<ReqRank, RespRank>(data, RoomApiProtocal.RoomDiamondRank);

    public static Promise<SearchRoomRsp> SearchRoom(SearchRoomReq data) => Send<SearchRoomReq, SearchRoomRsp>(data, RoomApiProtocal.SearchRoom);

    public static Promise<SearchUserRsp> SearchUser(SearchUserReq data) => Send<SearchUserReq, SearchUserRsp>(data, RoomApiProtocal.SearchUser);

    public static Promise<ReportRsp> SearchReport(ReportReq data) => Send<ReportReq, ReportRsp>(data, RoomApiProtocal.SearchReport);

    public static Promise<RespGiftExhibition> RoomGiftExhibition(ReqGiftExhibition data) => Send<ReqGiftExhibition, RespGiftExhibition>(data, RoomApiProtocal.RoomGiftExhibition);

    public static Promise<RespGiftRecvExhibition> RoomGiftTitleSponsorship(ReqGiftRecvExhibition data) => Send<ReqGiftRecvExhibition, RespGiftRecvExhibition>(data, RoomApiProtocal.RoomGiftTitleSponsorship);

    public static Promise<RespUserCurrentRoom> UserCurrentRoom(ReqUserCurrentRoom data) => Send<ReqUserCurrentRoom, RespUserCurrentRoom>(data, RoomApiProtocal.UserCurrentRoom);

    public static Promise<RespMultiUserCurrentRoom> MultiUserCurrentRoom(ReqMultiUserCurrentRoom data) =>
        Send<ReqMultiUserCurrentRoom, RespMultiUserCurrentRoom>(data, RoomApiProtocal.CurrentRoomMulti);

    public static Promise<RespSetPrivate> SetPrivate(ReqSetPrivate data) => Send<ReqSetPrivate, RespSetPrivate>(data, RoomApiProtocal.SetPrivate);

    public static Promise<RespGetPrivate> GetPrivate(ReqGetPrivate data) => Send<ReqGetPrivate, RespGetPrivate>(data, RoomApiProtocal.GetPrivate);

    public static Promise<RespBackgroundShop> GetBackgroundShop(ReqBackgroundShop data) => Send<ReqBackgroundShop, RespBackgroundShop>(data, RoomApiProtocal.GetBackgroundShop);

    public static Promise<RespRoomBackgrounds> GetRoomBackgrounds(ReqRoomBackgrounds data) => Send<ReqRoomBackgrounds, RespRoomBackgrounds>(data, RoomApiProtocal.GetRoomBackgrounds);

    public static Promise<RespBuyRoomBackground> BuyRoomBackground(ReqBuyRoomBackground data) => Send<ReqBuyRoomBackground, RespBuyRoomBackground>(data, RoomApiProtocal.BuyRoomBackground);

    public static Promise<RespUseBackground> UseBackground(ReqUseBackground data) => Send<ReqUseBackground, RespUseBackground>(data, RoomApiProtocal.UseBackground);

    public static Promise<RespBackgroundImg> RequestBackgroundDataByID(ReqBackgroundImg data) => Send<ReqBackgroundImg, RespBackgroundImg>(data, RoomApiProtocal.RequestBackgroundDataByID);

    public static Promise<RespMGGlobalRanking> GlobalRoomContribRank(ReqMGGlobalRanking data) => Send<ReqMGGlobalRanking, RespMGGlobalRanking>(data, RoomApiProtocal.GlobalRoomContribRank);

    public static Promise<RespMemberGroupInfo> RequestMemberGroupInfo(ReqMemberGroupInfo data) => Send<ReqMemberGroupInfo, RespMemberGroupInfo>(data, RoomApiProtocal.RequestMemberGroupInfo);

    public static Promise<RespMGMemberRanking> RequestMemberRanking(ReqMGMemberRanking data) => Send<ReqMGMemberRanking, RespMGMemberRanking>(data, RoomApiProtocal.RequestMemberRanking);

    public static Promise<RespMGNoticedLevelUp> NoticedLevelUp(ReqMGNoticedLevelUp data) => Send<ReqMGNoticedLevelUp, RespMGNoticedLevelUp>(data, RoomApiProtocal.NoticedLevelUp);

    public static Promise<RespBackpack> RequestBackpack(ReqBackpack data) => Send<ReqBackpack, RespBackpack>(data, RoomApiProtocal.RequestBackpack);

    public static Promise<RespBackpackNewNum> RequestBackpackNewNum(ReqBackpackNewNum data) => Send<ReqBackpackNewNum, RespBackpackNewNum>(data, RoomApiProtocal.RequestBackpackNewNum);

    public static Promise<RespBackpackItemsUse> BagUseItem(ReqBackpackGoodsUse data) => Send<ReqBackpackGoodsUse, RespBackpackItemsUse>(data, RoomApiProtocal.BagUseItem, isForAnywhere: true);

    public static Promise<RespRoomCars> RequestRoomCars(ReqRoomCars data) => Send<ReqRoomCars, RespRoomCars>(data, RoomApiProtocal.RequestRoomCars);

    public static Promise<RespRoomCarUse> RequestRoomCarUse(ReqRoomCarUse data) => Send<ReqRoomCarUse, RespRoomCarUse>(data, RoomApiProtocal.RequestRoomCarUse);

    public static Promise<RespRoomMicManage> RoomMicManage(ReqRoomMicManage data) => Send<ReqRoomMicManage, RespRoomMicManage>(data, RoomApiProtocal.RoomMicManage);

    public static Promise<RespFirstIntoRoomTime> RoomFirstEnterTs(ReqFirstIntoRoomTime data) => Send<ReqFirstIntoRoomTime, RespFirstIntoRoomTime>(data, RoomApiProtocal.RoomFirstEnterTs);

    public static Promise<RespRoomList> RoomRecommendFirst(ReqRoomList data) => Send<ReqRoomList, RespRoomList>(data, RoomApiProtocal.RoomRecommendFirst);

    public static Promise<RespRoomBrief> RoomBrief(ReqRoomBrief data) => Send<ReqRoomBrief, RespRoomBrief>(data, RoomApiProtocal.RoomBrief, isForAnywhere: true);

    public static Promise<RespRoomGuide> RoomGuide(ReqRoomGuide data) => Send<ReqRoomGuide, RespRoomGuide>(data, RoomApiProtocal.guide);

    public static Promise<RespRoomGuideEnter> RoomGuideEnter(ReqRoomGuideEnter data) => Send<ReqRoomGuideEnter, RespRoomGuideEnter>(data, RoomApiProtocal.guide_enter_room);

    public static Promise<RespRoomBlackList> RoomBlacklist(ReqRoomBlackList data) => Send<ReqRoomBlackList, RespRoomBlackList>(data, RoomApiProtocal.BlackList);

    public static Promise<RespBlackListRem> EditBlacklist(ReqBlackListRem data) => Send<ReqBlackListRem, RespBlackListRem>(data, RoomApiProtocal.BlackListEdit);

    static Promise<TReply> Send<TRequest, TReply>(TRequest data, string path, bool isForAnywhere = false) where TRequest : class where TReply : class =>
        RoomClient.CreatePromise<TRequest, TReply>(data, RoomDefine.RoomApiUrl, path, isForAnywhere);
}
