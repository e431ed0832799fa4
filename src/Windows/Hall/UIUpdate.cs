using System.Globalization;
using System.Numerics;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>Celebrates a new level, and hands out what it brings.</summary>
public sealed class UIUpdate : PopupUIBase, IOpensWith<int?>
{
    const float Arrival = 0.7f;

    [Bind] readonly Node shield = null!;
    [Bind] readonly Text m_level = null!;
    [Bind] readonly Text about = null!;
    [Bind] readonly Node gifts = null!;
    [Bind("confirm")] readonly Button m_share = null!;

    readonly List<GetObjectItem> brought = [];

    int level;

    protected override void InitComponent() => Bind(m_share, OnShareDown);

    protected override void RegisterEvents() => Hear(EventManager.Inst.getLevelRewards, CollectPresents);

    public void Display(int? arg)
    {
        level = arg ?? PlayerData.Inst.level;
        m_level.Content = level.ToString(CultureInfo.InvariantCulture);
        about.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("level_up_text"), level);
        about.Node.SetActive(false);
        gifts.SetActive(false);
        brought.Clear();
        EventsUIRequest.Inst.GetLevelRewardModelsNew();
        MusicManager.Inst.PlaySoundCleverly(SoundDefine.levelup);
        shield.Scale = Vector2.Zero;
        shield.Angle = -40;
        shield.ScaleTo(1, Arrival).With(Eases.OutElastic);
        shield.TurnTo(0, Arrival).With(Eases.OutBack);
    }

    /// <summary>Those of levels that were passed over come too.</summary>
    void CollectPresents()
    {
        var presents = HallData.Inst.levelTaskList.Where(present => !present.isReceived && present.level <= level).ToArray();
        about.Node.SetActive(presents.Length == 0 && brought.Count == 0);
        foreach (var present in presents)
            EventsUIRequest.Inst.Receive(present, () => Show(present));
    }

    void Show(LevelRewardModel present)
    {
        var items = RewardItems.Of(present.Content);
        items.ForEach(Add);
        about.Node.SetActive(false);
        gifts.SetActive(true);
        RewardCards.Arrive(gifts, brought);
        RewardItems.Refresh(items);
    }

    void Add(GetObjectItem item)
    {
        if (brought.Find(other => (other.assetType, other.id) == (item.assetType, item.id)) is { } same)
            same.num += item.num;
        else
            brought.Add(item);
    }

    static void OnShareDown()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIShareTools, (ShareType.LevelUp, true));
        TrackEventManager.TagClick("share_pop", "level_share_click", "100551");
    }
}
