using GameHall;
using PelmarStore;
using Vorna.Engine;

namespace Vorna;

/// <summary>Faces for a conversation: small ones for the text, and moving ones that are sent with a tap.</summary>
public sealed class UIPCEmojiView : MovePopup
{
    const int SystemEmojiIndex = -1, Rows = 12;

    [Bind] readonly Node nodeTab = null!;
    [Bind] readonly Button tabSystemEmoji = null!;
    [Bind] readonly List m_emojiList = null!;
    [Bind] readonly Node nodeEmoji = null!;
    [Bind] readonly ScrollView emojiScroll = null!;
    [Bind] readonly Node emojiMask = null!;
    [Bind] readonly RoyalLevelShow emojiConditionIcon = null!;
    [Bind] readonly Text txtEmojiCondition = null!;
    [Bind] readonly Button btnToRoyal = null!;

    readonly SortedDictionary<int, List<AccountEmojiConfig>> emojis = [];
    int tabIndex = SystemEmojiIndex;

    public override void SetBasicInfo() => CurrentUIType.Set(UIFormType.Fixed, UIFormShowMode.Normal, UIFormLucenyType.None);

    protected override void InitComponent()
    {
        AddClick(tabSystemEmoji, () => OnTabChange(SystemEmojiIndex));
        m_emojiList.Rows(static () => Enumerable.Range(0, Rows).ToArray(), static row => row, static (QFaceGroup faces, int row) => faces.SetBasicInfos(row));
        m_emojiList.Refresh();
        AddClick(btnToRoyal, () =>
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new StoreParam(PrivilegeTab.Royal, emojis.ElementAtOrDefault(tabIndex).Key));
            TrackEventManager.TagClick("private_chat_emoticons", "private_chat_emoticons_click", "100516");
        });
    }

    protected override void RegisterEvents() => Hear<AccountEmojiListResponse>(nameof(MessageTypeV2.AccountEmojiList), _ => InitEmojis());

    protected override void Ask() => VornaEmojiLogic.Inst.RequestAccoutEmojiList(false);

    protected override void UpdateInfo()
    {
        InitEmojis();
        ToStart();
    }

    void InitEmojis()
    {
        emojis.Clear();
        foreach (var emoji in VornaEmojiLogic.Inst.LogicData.EmojiConfigs)
        {
            if (!emojis.TryGetValue(emoji.privilegeLevel, out var level))
                emojis[emoji.privilegeLevel] = level = [];
            level.Add(emoji);
        }
        nodeTab.AddChildsMtp(nodeTab[1], emojis.ToArray(), (tab, level, index) =>
        {
            tab.Find("party")!.SetActive(index == 0);
            tab.Find("royal")!.GetComponent<RoyalLevelShow>()!.Show(index == 0 ? 0 : level.Key);
            tab.Find("lock")!.SetActive(IsLocked(index));
            var button = tab.GetComponent<Button>()!;
            button.onClick.Clear();
            button.onClick.Add(() => OnTabChange(index));
        }, 1);
        if (tabIndex >= emojis.Count)
            tabIndex = SystemEmojiIndex;
        ShowFaces();
    }

    bool IsLocked(int index) => index >= 1 && !VornaEmojiLogic.Inst.IsOwnedEmoji(emojis.ElementAt(index).Value[0].emojiId);

    void OnTabChange(int index)
    {
        tabIndex = index;
        ShowFaces();
        ToStart();
    }

    void ToStart()
    {
        m_emojiList.MoveTo(0);
        emojiScroll.NormalizedPosition = System.Numerics.Vector2.One;
    }

    void ShowFaces()
    {
        for (var place = 0; place < nodeTab.Children.Count; place++)
            nodeTab[place].GetComponent<Image>()!.Style = place == tabIndex + 1 ? "card" : "tab";
        m_emojiList.Node.SetActive(tabIndex == SystemEmojiIndex);
        emojiScroll.Node.SetActive(tabIndex != SystemEmojiIndex);
        emojiMask.SetActive(false);
        if (tabIndex == SystemEmojiIndex)
            return;
        var level = emojis.ElementAt(tabIndex);
        nodeEmoji.AddChildsMtp(nodeEmoji[0], level.Value, static (cell, emoji, _) => cell.GetComponent<PrivateEmojiItem>()!.SetBasicInfo(emoji));
        emojiMask.SetActive(IsLocked(tabIndex));
        emojiConditionIcon.Show(level.Key);
        txtEmojiCondition.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("royal_emoji_condition_f"), level.Key);
    }

    protected override void OnCloseBtnDown()
    {
        base.OnCloseBtnDown();
        UIDataMgr.UIPrivateChatSession.Tell(PrivateChatSessionOP.UPDATE_LIST);
    }
}

/// <summary>A row of small faces.</summary>
public sealed class QFaceGroup : Component
{
    const int PerRow = 9, First = 100;

    public void SetBasicInfos(int line)
    {
        for (var place = 0; place < PerRow; place++)
            Node[place].GetComponent<QFaceItem>()!.SetBasicInfos($"A{First + line * PerRow + place}");
    }
}

/// <summary>A small face for the text that is being written.</summary>
public sealed class QFaceItem : Component
{
    [Bind] readonly Image icon = null!;

    string itemName = "";

    protected override void OnCreated() => GetComponent<Button>()!.onClick.Add(() => EventManager.Inst.OnSendQFace.Invoke($"{{{itemName}}}"));

    public void SetBasicInfos(string name)
    {
        itemName = name;
        icon.Sprite = EmojiHelper.GetEmoji(name);
    }
}

/// <summary>A moving face that is sent with a tap.</summary>
public sealed class PrivateEmojiItem : Component
{
    [Bind] readonly VornaEmojiSpine spine = null!;
    [Bind] readonly Node locked = null!;
    [Bind] readonly Image Tag = null!;

    AccountEmojiConfig config = new();

    protected override void OnCreated() => GetComponent<Button>()!.onClick.Add(SendMsg);

    public void SetBasicInfo(AccountEmojiConfig emoji)
    {
        config = emoji;
        locked.SetActive(!emoji.isLocal && emoji.emojiBusinessType != EmojiBusinessType.EmojiBusinessNoble && !VornaEmojiLogic.Inst.IsOwnedEmoji(emoji.emojiId));
        spine.PlayEmoji(emoji.isLocal ? 0 : emoji.emojiId, emoji.privateMsg);
        Tag.LoadMark(emoji.tagImageUrl);
    }

    void SendMsg()
    {
        if (locked.ActiveSelf)
        {
            UIManager.Inst.MakeToast(config.accessMultiLanguages.Find(static text => (int)text.languageId == LanguageManager.Inst.LangID)?.Content);
            return;
        }
        if (SendMsgCD.CheckSendInCD())
        {
            UIManager.Inst.ToastByID("send_emoji_frequently");
            return;
        }
        if (PlayerData.Inst.AccountStatus == AccountStatusType.AccountFrozenStatus)
        {
            UIManager.Inst.ToastByID("pcmsg21");
            return;
        }
        if (HallData.Inst.lastPrivateChatPlayer is not { } to)
            return;
        var face = config;
        Game.GameHallMgr.Inst?.MiniModeMgr?.CheckUserSilenced((isSilenced, why) =>
        {
            if (IsDestroyed)
                return;
            EventManager.Inst.HideQuickPhrasesEvent.Invoke();
            if (isSilenced)
                UIManager.Inst.MakeToast(why ?? "");
            else
                ChatMsgManager.WriteTo(to, () => BtnDownEvent(face));
        });
    }

    static void BtnDownEvent(AccountEmojiConfig config)
    {
        ChatMsgManager.Inst.DealSendMsg(ChatMessageType.IMAGE, config.isLocal
            ? new MessageContent_Emoji { img = config.privateMsg }
            : new MessageContent_Emoji { emojiId = config.emojiId, img = "img3" });
        UIManager.Inst.CloseUIForms(UIDataMgr.UIPrivateEmoji);
        UIDataMgr.UIPrivateChatSession.Tell(PrivateChatSessionOP.UPDATE_LIST);
        TrackEventManager.Tag("1000024", "button_click", "private_chat", 1, "btn_name", ":btn_emoji", "btn_id", "100339", "btn_content", $"{config.emojiId}");
    }
}
