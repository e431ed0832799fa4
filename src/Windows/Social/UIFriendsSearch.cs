using System.Globalization;
using GameHall;
using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>Finds friends by their name or number, among those whom the page shows. While it is open it takes the place of the help with chests.</summary>
public sealed class UIFriendsSearch : Component
{
    const int GameFriendsTab = 1;

    /// <summary>Where the lists begin: below the help with chests, which is for friends of the game, or below the search.</summary>
    const float BelowHelp = 280, BelowSearch = 148;

    [Bind("kinds")] readonly UIToggleController toggleController = null!;
    [Bind] readonly Node searchObject = null!;
    [Bind] readonly InputField inputField = null!;
    [Bind] readonly Button btn_close = null!;
    [Bind] readonly Node OneKeyOperation = null!;
    [Bind] readonly Node page = null!;
    [Bind] readonly Node friendLists = null!;
    [Bind] readonly List view = null!;
    [Bind("Empty/btn")] readonly Button everywhere = null!;

    List<PlayerShowInfo>? matchFriends;

    static FriendList Friends => GameData.Inst.friendList;

    bool IsSearching => WindowMotion.IsShown(searchObject);

    int currentFriendTabType => toggleController.GetTogIndex;

    List<PlayerShowInfo> Shown => currentFriendTabType == GameFriendsTab ? Friends.gameFriends : Friends.fbFriends;

    protected override void OnCreated()
    {
        view.Rows(() => matchFriends, static friend => friend.Idx, (FoundFriend row, PlayerShowInfo friend) => row.Show(friend, inputField.Content.Trim(), currentFriendTabType == GameFriendsTab));
        inputField.onChanged.Add(Search);
        btn_close.onClick.Add(Close);
        everywhere.onClick.Add(() => UIManager.Inst.ShowUIForms(UIDataMgr.UIChatSearch, inputField.Content));
        toggleController.onIndexChanged.Add(_ =>
        {
            Arrange();
            if (IsSearching)
                Search(inputField.Content);
        });
    }

    /// <summary>Behind another page he has heard nothing of his friends.</summary>
    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.OnFriend, SearchAgain);
        SearchAgain();
    }

    /// <summary>Opens it, or closes it again.</summary>
    public void Toggle()
    {
        if (IsSearching)
        {
            Close();
            return;
        }
        Show(true);
        inputField.Focus();
    }

    public void Close()
    {
        inputField.SetWithoutEvent("");
        inputField.Unfocus();
        Show(false);
        Search("");
    }

    void Show(bool isOpen)
    {
        if (IsSearching == isOpen)
            return;
        WindowMotion.Show(searchObject, isOpen);
        Arrange();
    }

    void Arrange()
    {
        var hasHelp = !IsSearching && currentFriendTabType == GameFriendsTab;
        WindowMotion.Show(OneKeyOperation, hasHelp);
        page.KillTweens();
        Tweens.Value(page.OffsetMax.Y, IsSearching ? -BelowSearch : hasHelp ? -BelowHelp : 0, WindowMotion.DimTime, top => page.OffsetMax = page.OffsetMax with { Y = top }).On(page);
        if (!Node.ActiveInHierarchy)
            page.KillTweens(complete: true);
    }

    void SearchAgain()
    {
        if (IsSearching)
            Find(inputField.Content, isNew: false);
    }

    public void Search(string text) => Find(text, isNew: true);

    void Find(string text, bool isNew)
    {
        var wanted = text.Trim();
        friendLists.SetActive(wanted.Length == 0);
        view.Node.SetActive(wanted.Length > 0);
        matchFriends = wanted.Length == 0 ? null : Shown.FindAll(friend => Has(friend.nikeName, wanted) || Has(Number(friend), Digits.Plain(wanted)));
        matchFriends?.Sort(KestroHelper.SortFriendList);
        view.Refresh(fromTop: isNew);
    }

    static bool Has(string? text, string wanted) => text?.Contains(wanted, StringComparison.CurrentCultureIgnoreCase) == true;

    static string Number(PlayerShowInfo friend) => friend.prettyId.ToString(CultureInfo.InvariantCulture);
}

/// <summary>A friend who was found. What was looked for has a colour in his name and his number.</summary>
public sealed class FoundFriend : Component
{
    const string Colour = "#EC991B";

    [Bind("line/first/who/name")] readonly EmojiText.EmojiText name = null!;
    [Bind("line")] readonly PlayerDataShow line = null!;

    string wanted = "";

    public void Show(PlayerShowInfo friend, string wanted, bool isOfGame)
    {
        this.wanted = wanted;
        GetComponent<SocialItem>()!.SetFriendBasicInfo(friend, isOfGame, isOfGame);
        name.Content = Mark(name.Content, wanted);
    }

    /// <summary>It stands where other rows say where he is.</summary>
    public void ShowNumber(PlayerShowInfo friend)
    {
        line.Note.Content = $"ID {Mark(friend.prettyId.ToString(CultureInfo.InvariantCulture), Digits.Plain(wanted))}";
        line.Note.Color = SkiaSharp.SKColor.Parse("#4A677C");
    }

    static string Mark(string text, string wanted)
    {
        var marked = new System.Text.StringBuilder();
        var at = 0;
        // An emoji or an accent can be written in more letters than he has typed, or in fewer.
        while (CultureInfo.CurrentCulture.CompareInfo.IndexOf(text.AsSpan(at), wanted, CompareOptions.IgnoreCase, out var length) is >= 0 and var before && length > 0)
        {
            marked.Append(Text.Literal(text.Substring(at, before))).Append($"<color={Colour}>").Append(Text.Literal(text.Substring(at + before, length))).Append("</color>");
            at += before + length;
        }
        return marked.Append(Text.Literal(text[at..])).ToString();
    }
}
