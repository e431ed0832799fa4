using System.Globalization;
using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>One medal large, with all its levels, and its neighbours to the left and right.</summary>
public sealed class MedalDetailsWidget : BaseBehaviour
{
    const int MAX_EXPIRETIME = 31_536_000;

    [Bind] readonly Text Title = null!;
    [Bind] readonly MedalPicture iconOld = null!;
    [Bind] readonly Text txtProgress = null!;
    [Bind] readonly Text txtEndTime = null!;
    [Bind] readonly Node unlockTip = null!;
    [Bind] readonly Node nodeSmall = null!;
    [Bind] readonly Button btnGo = null!;
    [Bind] readonly Node txtEpired = null!;
    [Bind] readonly Button arrow_left = null!;
    [Bind] readonly Button arrow_right = null!;
    [Bind] readonly Button btn_exit = null!;
    [Bind] readonly Button mask = null!;
    [Bind] readonly SwipeArea box = null!;

    List<MedalCurrentValue> medals = [];
    int place, selectIndex;
    long lastEndTimeSeconds;
    bool isMine;
    string activeUrl = "";

    MedalCurrentValue Medal => medals[place];

    protected override void OnCreated()
    {
        arrow_left.onClick.Add(() => Turn(-1));
        arrow_right.onClick.Add(() => Turn(1));
        box.OnSwipe = Turn;
        btn_exit.onClick.Add(Close);
        mask.onClick.Add(Close);
        btnGo.onClick.Add(() => UIManager.Inst.ShowUIForms(UIDataMgr.UIWebAct, activeUrl));
    }

    protected override void OnEnabled() => Hear(EventEnum.TIMEPASS, ShowEnd);

    public void Open(List<MedalCurrentValue> medals, int place, bool isMine)
    {
        (this.medals, this.place, this.isMine) = (medals, place, isMine);
        WindowMotion.Show(Node, true, box.Node);
        ShowMedal();
    }

    void Close() => WindowMotion.Show(Node, false);

    void Turn(int way)
    {
        if (place + way < 0 || place + way >= medals.Count)
            return;
        place += way;
        if (isMine)
            MedalLogic.Inst.ClearRedDotSingle(Medal.medalConfigId);
        ShowMedal();
    }

    void ShowMedal()
    {
        lastEndTimeSeconds = 0;
        var levels = Medal.config.MedalLevelConfigs;
        arrow_left.Node.SetActive(place > 0);
        arrow_right.Node.SetActive(place < medals.Count - 1);
        Title.Content = Medal.MedalText?.Name ?? "";
        nodeSmall.SetActive(levels.Count > 1);
        foreach (var (index, button) in nodeSmall.GetComponentsInChildren<Button>(true).Index())
        {
            button.Node.SetActive(index < levels.Count);
            button.onClick.Clear();
            button.onClick.Add(() => UpdateInfo(index));
            if (index < levels.Count)
                button.Node.Find("medal")!.GetComponent<MedalPicture>()!.Show(levels[index].smallImageUrl);
        }
        UpdateInfo(Math.Max(0, Math.Min(Medal.medalLevel, levels.Count) - 1));
    }

    void UpdateInfo(int index)
    {
        selectIndex = index;
        var level = Medal.config.Item(index);
        var needed = level?.achievementValue ?? 0;
        var isReached = Medal.unlock && Medal.medalLevel > index;
        foreach (var (other, button) in nodeSmall.GetComponentsInChildren<Button>(true).Index())
            button.GetComponent<Image>()!.Style = other == index ? "row self" : "card";
        iconOld.Show(level?.imageUrl);
        iconOld.Node.GetOrAddComponent<AlphaGroup>().Alpha = isReached ? 1 : 0.45f;
        // Its place stays, or the box would be higher for a medal that was won, and its title would jump.
        unlockTip.GetOrAddComponent<AlphaGroup>().Alpha = isReached ? 1 : 0;
        var isDone = isReached && Medal.levelNow > index;
        // Among Arabic words too, what he has stands before what he needs, as on the medal's bar.
        var figure = isDone ? Number(needed) : $"{Direction.SignOf(fromRight: false)}{Number(Medal.medalCurrentValue)} / {Number(needed)}";
        txtProgress.Content = TextFormat.Fill(Medal.MedalText?.Remark ?? "{0}", figure);

        var open = Medal.config.OpenEvent;
        activeUrl = open?.activityUrl ?? "";
        btnGo.Node.SetActive(!isDone && activeUrl.Length > 0);
        txtEpired.SetActive(!isDone && Medal.config.medalType == MedalRules.OfEvents && open == null);
        ShowEnd();
    }

    static string Number(long number) => number.ToString("N0", CultureInfo.InvariantCulture);

    /// <summary>How long it can still be won, or still be worn.</summary>
    void ShowEnd()
    {
        if (place >= medals.Count)
            return;
        var end = Medal.levelNow > selectIndex ? Medal.expireTime : Medal.config.OpenEvent?.activityEndTime ?? 0;
        var left = end / 1000 - TimeHelper.ServerSeconds;
        txtEndTime.Node.SetActive(end > 0 && left is >= 0 and < MAX_EXPIRETIME);
        txtEndTime.Content = TimeHelper.TimeBackwardOld(left, useSec: true, zeroText: "0");
        var (before, isOver) = (lastEndTimeSeconds, left < 0);
        lastEndTimeSeconds = left;
        if (before > 0 && isOver)
            End();
    }

    /// <summary>It has run out before the player's eyes.</summary>
    void End()
    {
        UpdateInfo(selectIndex);
        if (!isMine)
            return;
        var own = PlayerData.Inst.id;
        MedalLogic.Inst.RequestMedalList(own);
        if (MedalLogic.Inst.IsWearedMyself(Medal.medalConfigId))
            MedalLogic.Inst.GetWearedMedals(own, autoRequest: true, forceRequest: true);
    }
}
