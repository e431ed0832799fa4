using System.Globalization;
using GameHall;
using Vorna;
using Vorna.Engine;

namespace Game.Hall.PlayerInfo;

/// <summary>What the player's coins and diamonds came from and went for. Each group unfolds, a few records first.</summary>
public sealed class UIRecordInfo : PopupUIBase
{
    const int First = 5, More = 4;

    /// <summary>Between two cards.</summary>
    internal const float Gap = 20;

    const float UnfoldTime = 0.24f;

    [Bind] readonly TabGroup tabs = null!;
    [Bind] readonly List RecordList = null!;

    readonly Dictionary<ConsumeRecordType, int> unfolded = [];
    List<Line> lines = [];

    /// <summary>The group that unfolds or folds just now, and how much of its records is to be seen.</summary>
    (ConsumeRecordType? Group, bool IsClosing, float Seen) moving;

    /// <summary>A group's head, one of its records, or what follows the last one. Together they look like one card, which goes on until its last line.</summary>
    sealed record Line(ConsumeRecordTypeConfig Group, ConsumeRecord? Record, bool IsEnd, bool HasMore, bool GoesOn);

    static CostRecordLogic Logic => CostRecordLogic.Inst;

    ItemType Money => tabs.index == 0 ? ItemType.Coin : ItemType.Jewel;

    protected override void InitComponent()
    {
        // What he unfolds comes below its head: the list doesn't go on with the groups that it pushes down.
        RecordList.Rows(() => lines, static _ => null, (ListItem row, Line line, int place) => Fill(row, line, place),
            static line => line.IsEnd ? "record_end" : line.Record == null ? "record_type_item" : "record_cost_item");
        tabs.OnValueChanged.Add(_ => OpenFirst());
    }

    protected override void RegisterEvents()
    {
        Hear<ConsumeRecordTypeConfigResponse>(MessageTypeV2.ConsumeRecordTypeConfigCmd, _ => TakeGroups());
        Hear<ConsumeRecordResponseV2>(MessageTypeV2.ConsumeRecordV2, _ => UpdatePanelUI(false));
        Hear(EventManager.Inst.DateChanged, RecordList.Refresh);
        Hear(EventManager.Inst.moneyChanged, (_, _) => AskAgain());
    }

    protected override void Ask()
    {
        foreach (var group in unfolded.Keys)
            Logic.ConsumeRecordRequest(group);
    }

    protected override void UpdateInfo()
    {
        tabs.index = 0;
        OpenFirst();
    }

    protected override void OnCloseBtnDown() => DestroyUIForm();

    void OpenFirst()
    {
        Rest();
        unfolded.Clear();
        if (Logic.GetCostTypeConfigs(Money) is [var first, ..])
            Unfold(first.consumeRecordType);
        UpdatePanelUI(true);
    }

    /// <summary>The hall names them again when a broken line is back. What he was reading stays open.</summary>
    void TakeGroups()
    {
        if (lines.Count == 0)
        {
            OpenFirst();
            return;
        }
        AskAgain();
        UpdatePanelUI(false);
    }

    void Unfold(ConsumeRecordType group)
    {
        unfolded[group] = First;
        AskAgain();
    }

    void Click(ConsumeRecordType group)
    {
        Rest();
        if (!unfolded.ContainsKey(group))
        {
            Unfold(group);
            UpdatePanelUI(false);
        }
        else if (IsOpen(group))
            Move(group, isClosing: true);
        else
            unfolded.Remove(group);
    }

    bool IsOpen(ConsumeRecordType group) => lines.Exists(line => line.Group.consumeRecordType == group && line.GoesOn);

    void UpdatePanelUI(bool isNew)
    {
        var closed = unfolded.Keys.Where(group => !IsOpen(group)).ToArray();
        var isFirst = lines.Count == 0 || isNew;
        lines = [.. Logic.GetCostTypeConfigs(Money).SelectMany(LinesOf)];
        var opened = isFirst ? [] : closed.Where(IsOpen).ToArray();
        if (opened.Length > 0)
        {
            Rest();
            moving = (opened[0], false, 0);
        }
        RecordList.Refresh(fromTop: isNew);
        if (opened.Length > 0)
            Move(opened[0], isClosing: false);
    }

    void Move(ConsumeRecordType group, bool isClosing)
    {
        var whole = RecordList.Shown.Where(row => IsRecordOf(group, row.Index)).Sum(HeightOf);
        moving = (group, isClosing, isClosing ? whole : 0);
        RecordList.Refresh();
        Tweens.Value(moving.Seen, whole - moving.Seen, UnfoldTime, seen =>
        {
            moving.Seen = seen;
            foreach (var row in RecordList.Shown.Where(row => IsRecordOf(group, row.Index)))
                Fit(row, row.Index);
        }).With(Eases.OutCubic).On(RecordList.Node).Then(() =>
        {
            moving = default;
            if (isClosing)
                unfolded.Remove(group);
            UpdatePanelUI(false);
        });
    }

    void Rest() => RecordList.Node.KillTweens(complete: true);

    bool IsRecordOf(ConsumeRecordType group, int index) => index < lines.Count && lines[index] is var line && line.Group.consumeRecordType == group && (line.Record != null || line.IsEnd);

    static float HeightOf(ListItem row) => row.Node.Children[0].Size.Y;

    /// <summary>While its group moves it is covered from below.</summary>
    void Fit(ListItem row, int index)
    {
        var (group, height) = (lines[index].Group.consumeRecordType, HeightOf(row));
        var isMoving = moving.Group == group;
        if (isMoving)
        {
            var before = index - 1 - lines.FindIndex(line => line.Group.consumeRecordType == group);
            height = Math.Clamp(moving.Seen - before * height, 0, height);
        }
        row.Node.GetOrAddComponent<RectMask>().Enabled = isMoving;
        row.Length = height + (lines[index].GoesOn ? 0 : Gap);
    }

    IEnumerable<Line> LinesOf(ConsumeRecordTypeConfig group)
    {
        var known = unfolded.TryGetValue(group.consumeRecordType, out var most) ? Logic.GetRecord(group.consumeRecordType) : null;
        yield return new Line(group, null, false, false, known != null);
        if (known == null)
            yield break;
        var hasEnd = known.consumeRecords.Count is 0 or > First;
        foreach (var (place, record) in known.consumeRecords.Take(most).Index())
            yield return new Line(group, record, false, false, hasEnd || place < known.consumeRecords.Count - 1);
        if (hasEnd)
            yield return new Line(group, null, true, known.consumeRecords.Count > most, false);
    }

    void Fill(ListItem item, Line line, int index)
    {
        var (group, record, isEnd, hasMore, goesOn) = line;
        var type = group.consumeRecordType;
        if (record != null)
            item.GetComponent<RecordItem>()!.Init(record, Money, goesOn);
        else if (isEnd)
            item.GetComponent<RecordEnd>()!.Show(hasMore, Logic.GetRecord(type)!.consumeRecords.Count, () =>
            {
                unfolded[type] *= More;
                UpdatePanelUI(false);
            });
        else
            item.GetComponent<RecordItemType>()!.Init(group, goesOn && (moving.Group, moving.IsClosing) != (type, true), goesOn, () => Click(type));
        if (record != null || isEnd)
            Fit(item, index);
    }
}

/// <summary>The head of a group of records, which folds it.</summary>
public sealed class RecordItemType : Component
{
    [Bind] readonly Button btnClick = null!;
    [Bind] readonly Image picture = null!;
    [Bind] readonly Text txtTitle = null!;
    [Bind] readonly Image imgState = null!;

    public void Init(ConsumeRecordTypeConfig group, bool isOpen, bool goesOn, Action click)
    {
        GetComponent<ListItem>()!.Length = btnClick.Node.Size.Y + (goesOn ? 0 : UIRecordInfo.Gap);
        btnClick.GetComponent<Image>()!.Style = goesOn ? "row top" : "row";
        btnClick.AddClick(click, true);
        txtTitle.Content = group.multiLanguages.GetLanguage() ?? "";
        imgState.Sprite = Pictures.Load(isOpen ? "Textures/Icons/caret-up-bold" : "Textures/Icons/caret-down-bold");
        picture.Sprite = Pictures.Load(group.consumeRecordType switch
        {
            ConsumeRecordType.CoinSendAndReceiveGift or ConsumeRecordType.DiamondSendAndReceiveGift => "Textures/Emoji/gift",
            ConsumeRecordType.CoinLuckGiftWin or ConsumeRecordType.DiamondLuckGiftWin => "Textures/Emoji/rose",
            ConsumeRecordType.CoinRecharge or ConsumeRecordType.DiamondRecharge => "Textures/Emoji/shop",
            ConsumeRecordType.CoinGoldWheel => "Textures/Emoji/wheel",
            ConsumeRecordType.DiamondFruitMachine => "Textures/Emoji/slots",
            _ => "Textures/Look/dice-5",
        });
    }
}

/// <summary>What coins or diamonds changed for, when, by how much, and how many there were then.</summary>
public sealed class RecordItem : Component
{
    [Bind] readonly Image back = null!;
    [Bind] readonly Text txt_task = null!;
    [Bind] readonly Text txt_time = null!;
    [Bind] readonly Text txt_cost = null!;
    [Bind] readonly Text txt_balance = null!;
    [Bind] readonly Image img_cost = null!;

    public void Init(ConsumeRecord record, ItemType money, bool goesOn)
    {
        back.Style = goesOn ? "row inside" : "row end";
        txt_task.Content = CostRecordLogic.GetTaskContent(record.exchangeType, money);
        txt_time.Content = TimeHelper.DayWithTime(record.Timestamp);
        txt_cost.Content = record.changeAmount.ToString("+#,0;−#,0;+0", CultureInfo.CurrentCulture);
        txt_cost.Color = StyleSheet.Colour(record.changeAmount < 0 ? "coral-deep" : "leaf-deep");
        txt_balance.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("balance"), record.afterChangedAmount.ToString("N0", CultureInfo.CurrentCulture));
        img_cost.Sprite = Pictures.Load(money == ItemType.Jewel ? "Textures/Look/gem" : "Textures/Look/coin");
    }
}

/// <summary>What follows the records that are shown: more of them, or how many are kept.</summary>
public sealed class RecordEnd : Component
{
    [Bind] readonly Button btnMore = null!;
    [Bind] readonly Text txtTip = null!;

    public void Show(bool hasMore, int count, Action more)
    {
        btnMore.AddClick(more, true);
        btnMore.Node.SetActive(hasMore);
        txtTip.Node.SetActive(!hasMore);
        txtTip.Content = count == 0 ? LocalizationManager.GetLocalizationData("no_record")
            : TextFormat.Fill(LocalizationManager.GetLocalizationData("consumption_record_type_tip"), count);
    }
}
