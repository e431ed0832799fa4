using System.Globalization;
using Vorna;
using Vorna.Engine;
using VornaSwagger;

namespace SlotMachine;

/// <summary>Who has won most at the card party today, and what they will get.</summary>
public sealed class UIGamblingRank : PopupUIBase
{
    const float TipTime = 3;

    [Bind("ScrollView")] readonly List loopView = null!;
    [Bind] readonly Text txtPoolNum = null!;
    [Bind] readonly GamblingRankItem myRankItem = null!;
    [Bind] readonly Node goEmpty = null!;
    [Bind] readonly Text txtUpdateTime = null!;
    [Bind] readonly Button btnRule = null!;
    [Bind] readonly Node goTips = null!;
    [Bind("goTips/text")] readonly Text txtTips = null!;

    static MiniBetGameShowRankListModel? Reply => GamblingLogic.Inst.RankListModel;

    protected override void InitComponent()
    {
        loopView.Rows(static () => Reply?.ranks, static rank => rank.userInfo?.accountId, static (GamblingRankItem row, MiniBetGameShowRankModel rank) => row.Load(rank, isOwn: false));
        Bind(btnRule, () =>
        {
            WindowMotion.ShowFor(TipTime, goTips);
        });
    }

    protected override void RegisterEvents() => Hear<MiniBetGameShowRankListModel?>(VornaSwaggerProtocal.GetMiniBetGameShowRankList, _ => Load());

    protected override void Ask() => GamblingLogic.Inst.RequestGamblingRank();

    protected override void UpdateInfo()
    {
        HideTips();
        Load();
        loopView.MoveTo(0);
    }

    void HideTips() => WindowMotion.Show(goTips, false);

    void Load()
    {
        var begin = Reply == null ? "??:??" : TimeHelper.OwnDateTime(Reply.segmentTimeSpan / 1000, "HH:mm");
        txtTips.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("gambling_rank_tips"), $"{begin}-{begin}");
        txtUpdateTime.Node.Parent!.SetActive(Reply != null);
        txtUpdateTime.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("rank_update_time"), TimeHelper.OwnDateTime((Reply?.updateRankTimeSpan ?? 0) / 1000, "HH:mm"));
        WindowMotion.Show(goEmpty, Reply is { ranks: null or { Count: 0 } });
        loopView.Refresh();
        txtPoolNum.Content = Reply == null ? "" : (Reply.rewardPool?.poolRewardSum ?? 0).ToString("N0", CultureInfo.InvariantCulture);
        WindowMotion.Show(myRankItem.Node, Reply != null);
        myRankItem.Load(Reply?.myRank, isOwn: true);
    }
}

/// <summary>One of the winners of the day, or the player himself.</summary>
public sealed class GamblingRankItem : Component
{
    const int Listed = 20;

    [Bind] readonly RankMark mark = null!;
    [Bind] readonly HeadInfo head = null!;
    [Bind] readonly EmojiText.EmojiText txtName = null!;
    [Bind("txtName")] readonly ChatRoom.VIPNameEffect nameEffect = null!;
    [Bind] readonly Text txtSumWinNum = null!;
    [Bind] readonly Text txtWinNum = null!;
    [Bind] readonly Text txtWinPercent = null!;
    [Bind] readonly Button btnHead = null!;

    MiniBetGameShowRankModel? _data;
    bool isOwn;

    protected override void OnCreated() => btnHead.onClick.Add(OpenCard);

    public void Load(MiniBetGameShowRankModel? data, bool isOwn)
    {
        (_data, this.isOwn) = (data, isOwn);
        var isListed = data is { rank: > 0 and <= Listed };
        mark.Show(data?.rank ?? 0, isListed ? null : $"{Listed}+");
        if (isOwn)
            head.ShowMe();
        else
            head.Show(data?.userInfo);
        txtName.OptimizeName(isOwn ? PlayerData.Inst.name : data?.userInfo?.name ?? "", 12, maxWidth: 300);
        nameEffect.ShowEffect((isOwn ? PlayerData.Inst.m_playershowInfo : (IPlayerInfo?)data?.userInfo)?.GetSkinInfo()?.colorfulNickname);
        txtSumWinNum.Content = KestroHelper.ShortSum(data?.totalScore ?? 0);
        txtWinNum.Content = KestroHelper.ShortSum(data?.rewardSum ?? 0);
        txtWinPercent.Node.SetActive(isListed);
        txtWinPercent.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData(isOwn ? "rank_win_pool_percent_me" : "rank_win_pool_percent_other"), data?.poolProportion ?? 0);
    }

    void OpenCard()
    {
        var id = isOwn ? PlayerData.Inst.id : _data?.userInfo?.GetIdx() ?? 0;
        if (id == 0)
            return;
        Game.GameHallMgr.Inst?.GameInfoMgr?.ShowPlayerInfo(new BasicPlayerInfoData
        {
            PlayerId = id,
            PlayerInfo = isOwn ? PlayerData.Inst.m_playershowInfo : _data!.userInfo,
            isShowAddFriendBtn = !isOwn,
            IsOverWriteGlobalInfo = true,
            PlayerInfoStyle = PlayerInfoStyle.Game,
            rModule = ReportModule.GAME,
        }, false);
    }
}
