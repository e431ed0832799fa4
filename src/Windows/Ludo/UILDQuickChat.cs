using System.Globalization;
using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>Phrases and faces that go to the whole table with one tap.</summary>
public sealed class UILDQuickChat : FixedUIBase
{
    [Bind] readonly Button mask = null!;
    [Bind] readonly Node nodeText = null!;
    [Bind] readonly Node nodeTab = null!;
    [Bind] readonly Node nodeEmoji = null!;
    [Bind] readonly ScrollView emojiScroll = null!;
    [Bind] readonly Node emojiMask = null!;
    [Bind("emojiMask/Text")] readonly Text txtEmojiCondition = null!;

    readonly SortedDictionary<int, List<AccountEmojiConfig>> emojis = [];

    /// <summary>It stays between two openings.</summary>
    int tabIndex;

    public override void SetBasicInfo() => CurrentUIType.Set(UIFormType.Fixed, UIFormShowMode.Normal, UIFormLucenyType.None);

    protected override void InitComponent()
    {
        Bind(mask, OnCloseBtnDown);
        nodeText.AddChildsMtp(nodeText[0], LudoDefine.chatWords, static (item, phrase, _) => item.GetComponent<ChatItem>()!.SetBasicInfo(phrase), 1);
    }

    protected override void RegisterEvents()
    {
        AddEvent(FastItemBase.Sent, OnCloseBtnDown);
        AddEvent(nameof(MessageTypeV2.AccountEmojiList), InitEmojis);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        EventManager.Invoke(EventEnum.PelmarEmojiClose);
    }

    public override bool GoBack()
    {
        OnCloseBtnDown();
        return true;
    }

    protected override void DisPlayTween() => WindowMotion.Enter(m_panel, OnDisPlayFinish);

    protected override void UpdateInfo()
    {
        InitEmojis();
        VornaEmojiLogic.Inst.RequestAccoutEmojiList(true);
    }

    /// <summary>One tab for each royal level that some faces need.</summary>
    void InitEmojis()
    {
        emojis.Clear();
        foreach (var emoji in VornaEmojiLogic.Inst.LogicData.EmojiConfigs)
        {
            if (!emojis.TryGetValue(emoji.privilegeLevel, out var level))
                emojis[emoji.privilegeLevel] = level = [];
            level.Add(emoji);
        }
        if (tabIndex >= emojis.Count)
            tabIndex = 0;
        nodeTab.AddChildsMtp(nodeTab[0], emojis.ToArray(),
            (tab, level, index) => tab.GetComponent<EmojiTab>()!.Show(level.Key, level.Value[0], index == tabIndex, () => OnTabChange(index)), 1);
        if (emojis.Count > 0)
            OnTabChange(tabIndex);
    }

    void OnTabChange(int index)
    {
        tabIndex = index;
        var (level, faces) = emojis.ElementAt(index);
        nodeEmoji.AddChildsMtp(nodeEmoji[0], faces, static (item, emoji, _) => item.GetComponent<EmojiItem>()!.SetBasicInfo(emoji), 1);
        var isLocked = index > 0 && !VornaEmojiLogic.Inst.IsOwnedEmoji(faces[0].emojiId);
        emojiMask.SetActive(isLocked);
        txtEmojiCondition.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("ids_ui_royal_emoji_condition_f"), level);
        emojiScroll.NormalizedPosition = System.Numerics.Vector2.One;
        emojiScroll.Vertical = !isLocked;
    }
}

/// <summary>The faces of one royal level.</summary>
public sealed class EmojiTab : Component
{
    const float IconWidth = 124, Gap = 12, LockWidth = 40;

    [Bind] readonly Image icon = null!;
    [Bind] readonly Text label = null!;
    [Bind] readonly Node locked = null!;

    public void Show(int level, AccountEmojiConfig first, bool isOn, Action chosen)
    {
        label.Node.SetActive(level > 0);
        label.Content = string.Create(CultureInfo.InvariantCulture, $"{LocalizationManager.GetLocalizationData("ids_ui_royal")} {level}");
        locked.SetActive(level > 0 && !VornaEmojiLogic.Inst.IsOwnedEmoji(first.emojiId));
        Node.SizeDelta = Node.SizeDelta with { X = IconWidth + (level > 0 ? label.PreferredWidth + Gap : 0) + (locked.ActiveSelf ? LockWidth : 0) };
        if (level > 0)
            PictureDownloader.Inst.GetRes(first.imageUrl, ResEnum.Pic, icon.Node, picture => icon.Sprite = picture.sprite);
        var toggle = GetComponent<Toggle>()!;
        toggle.SetWithoutEvent(isOn);
        toggle.onChanged.Clear();
        toggle.onChanged.Add(on =>
        {
            if (on)
                chosen();
        });
    }
}
