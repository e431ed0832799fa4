using GameHall;
using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

/// <summary>Faces for the chat, and moving pictures of the club, of royal players and of games.</summary>
public sealed class UICREmoji : MovePopup
{
    const int SystemEmojiIndex = -1, TeamEmojiIndex = -2, GameEmojiIndex = -3;

    [Bind] readonly Node nodeTab = null!;
    [Bind] readonly Button defaultEmoji = null!;
    [Bind] readonly Button teamEmoji = null!;
    [Bind] readonly Button gameEmoji = null!;
    [Bind] readonly Button royalEmoji = null!;
    [Bind] readonly Node View_DefaultEmoji = null!;
    [Bind] readonly Node View_MemberClub = null!;
    [Bind] readonly Node View_Royal = null!;
    [Bind] readonly Node View_Game = null!;
    [Bind] readonly RoyalEmojiView royalEmojiView = null!;
    [Bind] readonly Node joinClub = null!;
    [Bind] readonly Button btn_joinRoom = null!;

    readonly Dictionary<int, List<Sticker>> emojis = [];
    readonly Dictionary<int, Button> tabs = [];
    int curTabIndex = SystemEmojiIndex;

    public override void SetBasicInfo() => CurrentUIType.Set(UIFormType.PopUp, UIFormShowMode.Normal, UIFormLucenyType.None);

    protected override void InitComponent()
    {
        Bind(btn_joinRoom, () => MicOperateHelper.Join());
        AddTab(defaultEmoji, SystemEmojiIndex);
        AddTab(teamEmoji, TeamEmojiIndex);
        AddTab(gameEmoji, GameEmojiIndex);
        royalEmoji.Node.SetActive(false);
        FaceCatalogue.Fill(View_DefaultEmoji, face => SendFace(face));
        FaceCatalogue.FillClub(View_MemberClub);
    }

    void AddTab(Button tab, int key)
    {
        tabs[key] = tab;
        tab.onClick.Add(() => OnTabChange(key));
    }

    protected override void RegisterEvents()
    {
        Hear(EventEnum.RefreshRoomGifts, () => OnTabChange(curTabIndex));
        Hear(EventManager.Inst.OnRoomLoginSuccess, OnLogin);
        Hear(RoomEmojiConfigManager.Inst.royalEmojiConfig, OnRoyal);
    }

    protected override void Ask() => VornaEmojiLogic.Inst.RequestAccoutEmojiList(false);

    public override void Display()
    {
        base.Display();
        InitEmojis();
        // He may have come back from the store with a new royal level.
        foreach (var (level, stickers) in emojis)
            tabs[level].GetComponent<RoyalEmojiTab>()!.Show(stickers[0]);
        OnTabChange(curTabIndex);
    }

    void OnLogin(Xclient.LogInRes res) => OnTabChange(curTabIndex);

    void OnRoyal(RespNobleSticker? config)
    {
        InitEmojis();
        OnTabChange(curTabIndex);
    }

    /// <summary>A tab for each royal level that some pictures need; the lower ones come first. Their names may come in another language later.</summary>
    void InitEmojis()
    {
        foreach (var (place, level) in (RoomEmojiConfigManager.Inst.royalEmojiConfig.Value?.Lists ?? []).GroupBy(sticker => sticker.MinNobleLevel).OrderBy(level => level.Key).Index())
        {
            emojis[level.Key] = [.. level];
            if (tabs.ContainsKey(level.Key))
                continue;
            var tab = place == 0 ? royalEmoji : royalEmoji.Node.Copy(nodeTab).GetComponent<Button>()!;
            tab.Node.SetActive(true);
            tab.GetComponent<RoyalEmojiTab>()!.Show(level.First());
            AddTab(tab, level.Key);
        }
    }

    void OnTabChange(int key)
    {
        if (!tabs.ContainsKey(key))
            key = SystemEmojiIndex;
        curTabIndex = key;
        foreach (var (other, tab) in tabs)
        {
            tab.GetComponent<Image>()!.Style = other == key ? "chip on" : "chip";
            tab.Node.GetComponentInChildren<Text>()?.Color = StyleSheet.TextColour(other == key ? "white" : "ink-soft")!.Value;
        }
        View_DefaultEmoji.SetActive(key == SystemEmojiIndex);
        View_MemberClub.SetActive(key == TeamEmojiIndex);
        joinClub.SetActive(key == TeamEmojiIndex && (RoomLogic.Inst.LogicData.userModel.Value?.memberLevel ?? 0) == 0);
        View_Game.SetActive(key == GameEmojiIndex);
        View_Royal.SetActive(key > 0);
        if (key > 0)
            royalEmojiView.Show(emojis[key]);
    }

    void SendFace(string face)
    {
        RoomMessageLogic.Inst.RequestChatText(face, []);
        OnCloseBtnDown();
    }

    /// <summary>False while the last one still plays.</summary>
    public static bool TrySend(Action send)
    {
        if (RoomMicLogic.Inst.LogicData.isMeUseEmoji)
        {
            UIManager.Inst.ToastByID("send_emoji_frequently", ToastDelayType.ShortDelay);
            return false;
        }
        send();
        MicEmojiManager.Inst.SetMeInUse();
        UIManager.Inst.CloseUIForms(UIDataMgr.UICREmoji);
        return true;
    }
}

/// <summary>The pictures on the first two pages.</summary>
static class FaceCatalogue
{
    /// <summary>As they are shown, and as they are written.</summary>
    static readonly (string Picture, string Text)[] faces =
    [
        ("joy", "😄"), ("laugh", "😂"), ("love", "😍"), ("cool", "😎"), ("kiss", "😘"),
        ("party-face", "🥳"), ("cry", "😭"), ("angry", "😡"), ("wow", "😳"), ("sleep", "😴"),
        ("hug", "🥰"), ("angel", "😇"), ("devil", "😈"), ("roll", "🙄"), ("think", "🤔"),
        ("scream", "😱"), ("clap", "👏"), ("hands", "🙌"), ("pray", "🙏"), ("muscle", "💪"),
        ("wave", "👋"), ("party", "🎉"), ("fire", "🔥"), ("heart", "💖"), ("thumb", "👍"),
    ];

    /// <summary>What each moving picture of the club is made of, by its number.</summary>
    static readonly string[] club =
    [
        "laugh", "kiss", "think", "roll", "thumb", "party-face", "sleep", "angry", "target", "party",
        "wave", "cry", "hands", "muscle", "confetti", "clap", "devil", "hug", "scream", "wow",
    ];

    public static void Fill(Node page, Action<string> send)
    {
        var grid = page.FindBelow("grid")!;
        grid.AddChildsMtp(grid[0], faces, (item, face, _) =>
        {
            item.Find("icon")!.GetComponent<Image>()!.Sprite = Pictures.Load($"Textures/Emoji/{face.Picture}");
            item.GetComponent<Button>()!.onClick.Add(() => send(face.Text));
        });
    }

    public static void FillClub(Node page)
    {
        var grid = page.FindBelow("grid")!;
        grid.AddChildsMtp(grid[0], club, (item, picture, place) =>
        {
            item.Find("icon")!.GetComponent<Image>()!.Sprite = Pictures.Load($"Textures/Emoji/{picture}");
            item.GetComponent<CRMemberClubEmojiItem>()!.StickerId = place + 1;
        });
    }
}

/// <summary>A moving picture for members of the room.</summary>
public sealed class CRMemberClubEmojiItem : BaseBehaviour
{
    [Bind] readonly Node lockObject = null!;

    public int StickerId { get; set; }

    static bool IsMember => (RoomLogic.Inst.LogicData.userModel.Value?.memberLevel ?? 0) > 0;

    protected override void OnCreated() => GetComponent<Button>()!.onClick.Add(() =>
    {
        if (IsMember)
            UICREmoji.TrySend(() => RoomMessageLogic.Inst.SendSticker(StickerId));
        else
            UIHelper.Toast("emoji_for_members");
    });

    protected override void OnEnabled()
    {
        Hear(EventEnum.RefreshRoomGifts, ShowLock);
        ShowLock();
    }

    void ShowLock() => lockObject.SetActive(!IsMember);
}

/// <summary>The tab of a royal level, locked until the player has it.</summary>
public sealed class RoyalEmojiTab : Component
{
    [Bind] readonly RawImage picture = null!;
    [Bind] readonly Text level = null!;
    [Bind] readonly Node locked = null!;

    public void Show(Sticker first)
    {
        picture.LoadInPlace(first.Image, ResEnum.Pic);
        level.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("royal_level"), first.MinNobleLevel);
        locked.SetActive(PlayerData.Inst.GetRoyalLevel() < first.MinNobleLevel);
    }
}

/// <summary>The moving pictures of one royal level.</summary>
public sealed class RoyalEmojiView : Component
{
    [Bind] readonly Node grid = null!;
    [Bind] readonly Node lock_go = null!;
    [Bind] readonly RoyalLevelShow royal_icon = null!;
    [Bind] readonly Text text_lock_tips = null!;
    [Bind] readonly Button btn_unlock_royal = null!;

    int needed;

    protected override void OnCreated() => btn_unlock_royal.onClick.Add(() =>
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new PelmarStore.StoreParam(PelmarStore.PrivilegeTab.Royal, needed)
        {
            CloseAction = RoomLogic.Inst.LogicData.WhileHere(static () => UIManager.Inst.ShowUIForms(UIDataMgr.UICREmoji)),
        });
        TrackEventManager.TagClick("chat_room_emoticons", "chat_room_emoticons_click", "100517");
    });

    public void Show(List<Sticker> stickers)
    {
        needed = stickers.FirstOrDefault()?.MinNobleLevel ?? 1;
        var isLocked = PlayerData.Inst.GetRoyalLevel() < needed;
        lock_go.SetActive(isLocked);
        royal_icon.Show(needed);
        text_lock_tips.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("royal_emoji_unlock_tips"), needed);
        grid.AddChildsMtp(grid[0], stickers, (item, sticker, _) => item.GetComponent<StickerItem>()!.Show(sticker.Id, sticker.Name, isLocked, () =>
        {
            if (isLocked)
                UIManager.Inst.MakeToast(text_lock_tips.Content);
            else
                UICREmoji.TrySend(() => RoomMessageLogic.Inst.SendRoyalSticker(sticker.Id));
        }));
    }
}

/// <summary>A moving picture with its name.</summary>
public sealed class StickerItem : Component
{
    [Bind] readonly Skeleton icon = null!;
    [Bind] readonly Text textName = null!;
    [Bind] readonly Node placeholder = null!;
    [Bind] readonly Node locked = null!;
    [Bind] readonly Image Tag = null!;

    Action? send;
    int shown;

    protected override void OnCreated() => GetComponent<Button>()!.onClick.Add(() => send?.Invoke());

    /// <param name="tag">The address of a small picture at its corner.</param>
    public void Show(int id, string? name, bool isLocked, Action onTap, string? tag = null)
    {
        send = onTap;
        textName.Content = Text.Literal(name ?? "");
        locked.SetActive(isLocked);
        Tag.LoadMark(tag);
        if (shown == id)
            return;
        shown = id;
        icon.Node.SetActive(false);
        placeholder.SetActive(true);
        AssetBundleManager.Inst.LoadAssetBundle<VornaEmojiBundle>(id, Node, bundle =>
        {
            if (shown != id)
                return;
            placeholder.SetActive(false);
            icon.Node.SetActive(true);
            icon.Data = bundle.skeleton;
            icon.Play(bundle.AnimationName, loop: true);
        }, _ =>
        {
            placeholder.SetActive(false);
            shown = 0;
        });
    }
}

/// <summary>The moving pictures about games.</summary>
public sealed class GameEmojiView : BaseBehaviour
{
    [Bind] readonly Node grid = null!;

    protected override void OnEnabled()
    {
        Hear<AccountEmojiListResponse>(nameof(MessageTypeV2.AccountEmojiList), _ => InitEmojis());
        InitEmojis();
    }

    public void InitEmojis()
    {
        AccountEmojiConfig[] emojis = [.. VornaEmojiLogic.Inst.LogicData.EmojiConfigs.Where(static emoji => !emoji.isLocal && emoji.emojiBusinessType != EmojiBusinessType.EmojiBusinessNoble)];
        grid.SetActive(emojis.Length > 0);
        if (emojis.Length > 0)
            grid.AddChildsMtp(grid[0], emojis, static (item, emoji, _) => Show(item.GetComponent<StickerItem>()!, emoji));
    }

    static void Show(StickerItem item, AccountEmojiConfig emoji)
    {
        var text = emoji.accessMultiLanguages.Find(static text => (int)text.languageId == LanguageManager.Inst.LangID);
        var isLocked = !VornaEmojiLogic.Inst.IsOwnedEmoji(emoji.emojiId);
        item.Show(emoji.emojiId, text?.Title, isLocked, () =>
        {
            if (isLocked)
                UIManager.Inst.MakeToast(text?.Content);
            else if (PlayerData.Inst.AccountStatus == AccountStatusType.AccountFrozenStatus)
                UIManager.Inst.ToastByID("pcmsg21", ToastDelayType.ShortDelay);
            else
                UICREmoji.TrySend(() => RoomMessageLogic.Inst.SendVornaEmojiMessage(emoji.emojiId));
        }, emoji.tagImageUrl);
    }
}
