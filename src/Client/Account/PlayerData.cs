using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using GameHall;
using VornaSwagger;

namespace Vorna;

/// <summary>
/// The logged-in player. Here who he is, and how he has come in. The login replies fill it, and the hall refreshes it: what the others see of him stands in its part
/// Profile, what he has reached in Progress, what he owns in Money; Queries answers what windows ask.
/// </summary>
public sealed partial class PlayerData : SingletonTemplate<PlayerData>
{
    public int id { get; set; }

    public string IDStr => id.ToString(CultureInfo.InvariantCulture);

    public string token { get; set; } = "";

    /// <summary>The token before the login of a stopped account.</summary>
    public string lasttoken { get; set; } = "";

    /// <summary>Lets the chat-room socket in.</summary>
    public string roomToken { get; set; } = "";

    /// <summary>The hall has let the player in during this run.</summary>
    public bool IsLogined { get; set; }

    public int LoginType
    {
        get;
        set
        {
            field = value;
            PlayerPrefs.SetInt(PPDefine.UserLoginType, value);
        }
    }

    public int registerType { get; private set; }
    public long registerTime { get; private set; }
    public GameDay registerDate { get; private set; }

    /// <summary>The first run of the app on this device.</summary>
    public bool IsFirstPlay { get; private set; }

    public AccountStatusType AccountStatus { get; set; }
    public int arrearageGold { get; set; }
    public int arrearageDiamond { get; set; }
    public bool IsBlackDevice { get; set; }

    /// <summary>How far the chat rooms trust the player.</summary>
    public int CreditScore { get; set; } = 100;

    public int CheckYellowInterval { get; set; } = 10;

    public string AppleToken { get; set; } = "";
    public string AppleUserID { get; set; } = "";
    public string AppleUserName { get; set; } = "";

    protected override void Init()
    {
        IsFirstPlay = !PlayerPrefsUtil.GetBool(PPDefine.APP_OPENED, false);
        PlayerPrefsUtil.SetBool(PPDefine.APP_OPENED, true);
    }

    // In and out

    public void ParseLoginRes(LoginResponse reply)
    {
        if (reply.Info is not { playerShowInfo: { } shown } info)
        {
            Debuger.LogError("LoginResponse Info is null");
            return;
        }
        try
        {
            TakeFromHall(info.Money, info.Gold);
            Take(shown);
            vipExp = info.Vipexp;
            SetExp(info.Exp, shown.Level);
            SkinScribeVIPModel.Inst.vipInfo.vipId.Value = shown.vipLevel2;
            SkinScribeVIPModel.Inst.vipInfo.expireTimeSpan.Value = reply.subscribeExpireTime;
            registerTime = info.registerTime;
            registerDate = GameDay.OfSeconds(registerTime / 1000);
            IapRecharged = info.isRecharged;
            GameData.Inst.RegisterMethod();
            TakeWins(shown);
        }
        catch (Exception x)
        {
            Debuger.LogException(new InvalidOperationException("parse data error", x));
            CLogPost.Inst.PostLog(HttpLogLevel.Error, $"parse data error :{Secrets.Mask(JsonSerializer.Serialize(reply))}", LogTag.HallClientError);
        }
    }

    /// <summary>The logout: nothing that belongs to the account may greet the next one.</summary>
    public void RevertPlayerInfos()
    {
        id = 0;
        token = "";
        level = 0;
        lock (moneyGate)
        {
            gold = 0;
            diamond = 0;
        }
        ludoWins = domineWins = new Wins(0, 0);
        seId = segStar = 0;
        AccuntBindMail = "";
        NewAccuntBindMobile = null;
        RelateInfoList.Clear();
        (HallData.Inst.m_phoneNumber, HallData.Inst.m_phonePass) = ("", "");
        LoginHttpRequest.Inst.ForgetCodes();
        HallManager.m_inst?.ForgetDeletion();
    }
}
