using System.Text.Json.Nodes;
using GameHall;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>What happens between a login and the hall, and back again at the logout. It lives as long as the client.</summary>
public sealed partial class HallManager : Singleton<HallManager>
{
    public static HallManager m_inst => Inst;

    /// <summary>Windows may open by themselves. Not after a start that followed an invitation.</summary>
    public bool IsAuto = true;

    /// <summary>The newest version that the server has told of.</summary>
    public string ServerVersion = "";

    // What the ranking pages share

    public readonly List<RankItem> m_globalrankList = [];
    public readonly List<RankItem> m_joymakerrankList = [];
    public readonly List<JsonNode> m_leagueStarList = [];
    public readonly List<JsonNode> m_rankorderList = [];
    public readonly Dictionary<RankType, List<RankItem>> m_rankFrist3Data = [];
    public PropRankResponse? m_ZuzirazeRankInfo;
    public GlobalRankResponseV3? m_GlobalRankInfo;

    public readonly List<int> VipRoomInviteFriendList = [];

    // What the player has filled in to delete the account

    public int currenDeletAccResonId = -1;
    public int currenDeletAcctype;
    public string currenDeletAccMobile = "";
    public string currenDeletAccAreaCode = "";
    public string currenDeletAccsmsCode = "";
    public string currenDeletAccResonTxt = "";
    public double m_deletAccSMSCodeNextTime;
    public readonly List<UserLostPushOptionModel> currenDeletAccResonIds = [];

    public void ForgetDeletion()
    {
        currenDeletAccResonId = -1;
        currenDeletAcctype = 0;
        currenDeletAccMobile = currenDeletAccAreaCode = currenDeletAccsmsCode = currenDeletAccResonTxt = "";
        m_deletAccSMSCodeNextTime = 0;
        currenDeletAccResonIds.Clear();
    }

    // Versions

    string VersionKey => PPDefine.VersionUpdateNotice + ServerVersion;

    /// <summary>There is a newer version that the player has not been told of.</summary>
    public bool NeedUpdateVersion => ServerVersion.Length > 0 && !PlayerPrefsUtil.HasKeyWithID(VersionKey, "_");

    public void RecordNoticeVersion()
    {
        if (ServerVersion.Length > 0)
            PlayerPrefsUtil.SetBoolWithID(VersionKey, true, "_");
    }

    protected override void OnCreated() => Node.GetOrAddComponent<Game.GameHallMgr>();
}
