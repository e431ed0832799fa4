using System.Text.Json.Nodes;
using GameHall;
using VornaSwagger;

namespace Vorna;

/// <summary>What a login is counted as.</summary>
public enum LoginStatisticType
{
    none = 0,
    mbRegister = 1,
    mbLogin = 2,
    forgetPassWord = 3,
    loginReport = 4,
}

/// <summary>What the hall's windows share: tasks, private rooms, marks, and the phone login.</summary>
public sealed class HallData
{
    /// <summary>The next player has just signed in with this number.</summary>
    static readonly OfPlayer<HallData> current = new(static last => last == null ? new() : new()
    {
        m_phoneNumber = last.m_phoneNumber,
        m_phonePass = last.m_phonePass,
        m_araeCode = last.m_araeCode,
        LoginStatisticType = last.LoginStatisticType,
        IsFirstLogin = last.IsFirstLogin,
    });

    public static HallData Inst => current.Value;

    public bool feedbackHasNew;

    /// <summary>The guest of this device, as the server knew him when somebody wanted to sign in here.</summary>
    public VornaSwagger.CheckVisitorAccountModel? visitor;
    public bool LoginFeedbackHasNew { get; set; }
    public bool isCanOpenChest => PlazaHttpRequest.Inst.CoinChest.Remaining == 0;
    public bool isVipColleced;

    public List<DailyTask> dailyTaskList = [];
    public List<LevelRewardModel> levelTaskList = [];
    public TaskArriveDetail? taskArriveDetail;
    public bool isShowDailyTaskRedPoint;

    /// <summary>The next hall login is the first since the player signed in.</summary>
    public bool IsFirstLogin;

    public List<JsonNode> bannerList = [];

    // Private rooms

    public List<VipRoomData> vipRoomListInfo = [];
    public List<VipRoomData> vipBingoRoomListInfo = [];
    public List<BingoViproomConfig> vipBingoRoomConfig = [];
    public VipRoomData? myVipRoomInfo;
    public VipRoomData? myVipBingoRoomInfo;

    /// <summary>The stakes to choose from, rising.</summary>
    public int[] vipRoomBet = [];

    /// <summary>Runs once when the player has left the room or it is gone.</summary>
    public Action? m_leaveVipRoomAct;

    public bool StartVipGame;
    public bool StartBingoVipGame;

    // The phone login

    /// <summary>Days until an account that is to be deleted is gone.</summary>
    public int deletAccStopDays = 30;

    public string m_phoneNumber = "";

    /// <summary>Kept in memory only, and only until the player logs out.</summary>
    public string m_phonePass = "";

    public string m_araeCode = "";
    public LoginStatisticType LoginStatisticType;

    /// <summary>Which page of the main screen is open.</summary>
    public MainType mainTab;

    // Private chat

    public MessagePlayer? lastPrivateChatPlayer;
    public ChatMsgRecord? lastPrivateChatInviteRecord;

    /// <summary>The reward of the VIP subscription waits.</summary>
    public bool CheckHasVipReward() => !SkinScribeVIPModel.Inst.vipInfo.isReceived.Value;
}
