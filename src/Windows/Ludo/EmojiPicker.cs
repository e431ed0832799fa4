using System.Globalization;
using GameHall;
using SkiaSharp;
using Vorna.Engine;

namespace Vorna;

/// <summary>The faces that can be sent, with a tab for each royal level that some of them need.</summary>
public sealed class EmojiPicker : BaseBehaviour
{
    [Bind] readonly Node nodeTab = null!;
    [Bind] readonly Node nodeEmoji = null!;
    [Bind] readonly ScrollView emojiScroll = null!;
    [Bind] readonly Node emojiMask = null!;
    [Bind] readonly RoyalLevelShow emojiConditionIcon = null!;
    [Bind("emojiMask/Text")] readonly Text txtEmojiCondition = null!;

    readonly SortedDictionary<int, List<AccountEmojiConfig>> emojis = [];

    /// <summary>It stays between two openings.</summary>
    int tabIndex;

    protected override void OnEnabled()
    {
        Hear<AccountEmojiListResponse>(nameof(MessageTypeV2.AccountEmojiList), _ => InitEmojis());
        InitEmojis();
        ToStart();
    }

    protected override void Ask() => VornaEmojiLogic.Inst.RequestAccoutEmojiList(true);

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
            ShowFaces();
    }

    void OnTabChange(int index)
    {
        tabIndex = index;
        ShowFaces();
        ToStart();
    }

    void ToStart() => emojiScroll.NormalizedPosition = System.Numerics.Vector2.One;

    void ShowFaces()
    {
        var (level, faces) = emojis.ElementAt(tabIndex);
        nodeEmoji.AddChildsMtp(nodeEmoji[0], faces, static (item, emoji, _) => item.GetComponent<EmojiItem>()!.SetBasicInfo(emoji), 1);
        var isLocked = tabIndex > 0 && !VornaEmojiLogic.Inst.IsOwnedEmoji(faces[0].emojiId);
        emojiMask.SetActive(isLocked);
        emojiConditionIcon.Show(level);
        txtEmojiCondition.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("ids_ui_royal_emoji_condition_f"), level);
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
            icon.LoadInPlace(first.imageUrl, ResEnum.Pic);
        else
            icon.Sprite = Pictures.Load("Textures/Emoji/joy");
        var toggle = GetComponent<Toggle>()!;
        toggle.SetWithoutEvent(isOn);
        Mark(isOn);
        toggle.onChanged.Clear();
        toggle.onChanged.Add(on =>
        {
            Mark(on);
            if (on)
                chosen();
        });
    }

    void Mark(bool isOn) => label.Color = isOn ? SKColors.White : StyleSheet.Colour("ink-soft");
}
