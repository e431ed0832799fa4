using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

/// <summary>Finds rooms and players at the same time. What somebody looked for before is a tap away.</summary>
public sealed class UIChatSearch : FixedUIBase, IOpensWith<string?>
{
    const int historyLineWidth = 920, historySpace = 20, historyLine = 104, aroundWord = 68;

    [Bind] readonly Node nodeHistory = null!;
    [Bind] readonly Node chips = null!;
    [Bind] readonly Node nodeRoom = null!;
    [Bind] readonly Node rooms = null!;
    [Bind] readonly Node nodeUser = null!;
    [Bind] readonly Node users = null!;
    [Bind] readonly Node noResult = null!;
    [Bind] readonly Node netError = null!;
    [Bind] readonly Button btnInputClear = null!;
    [Bind] readonly Button btnHistoryClear = null!;
    [Bind] readonly Button btnRefresh = null!;
    [Bind] readonly InputField input = null!;

    bool m_isHistoryClick;
    int search, searchEmpty, searchFail;

    static CRPlazaData Data => CRPlazaLogic.Inst.LogicData;

    protected override void InitComponent()
    {
        Bind(btnInputClear, ClearInput);
        Bind(btnHistoryClear, ClearHistory);
        Bind(btnRefresh, () => Search(true));
        input.onSubmit.Add(_ => Submit());
        input.onChanged.Add(text => btnInputClear.Node.SetActive(text.Length > 0));
    }

    /// <param name="wanted">What he has looked for elsewhere.</param>
    public void Display(string? wanted)
    {
        if (string.IsNullOrWhiteSpace(wanted))
            return;
        input.Content = wanted;
        Submit();
    }

    protected override void UpdateInfo()
    {
        input.SetWithoutEvent("");
        ShowStart();
        input.Focus();
    }

    /// <summary>What is still on its way comes too late.</summary>
    void ShowStart()
    {
        search++;
        m_isHistoryClick = false;
        btnInputClear.Node.SetActive(false);
        ShowOnly(null);
        ShowHistory();
    }

    void ShowOnly(Node? part)
    {
        foreach (var other in (Node[])[nodeHistory, nodeRoom, nodeUser, noResult, netError])
            other.SetActive(other == part);
    }

    void ClearInput()
    {
        input.SetWithoutEvent("");
        ShowStart();
    }

    // What he looked for before

    void ShowHistory()
    {
        var words = Data.SearchHistory.Value ?? [];
        nodeHistory.SetActive(words.Count > 0);
        var (left, line) = (0f, 0);
        chips.ShowRows(words, (chip, word) =>
        {
            var label = chip.FindBelow("word")!.GetComponent<EmojiText.EmojiText>()!;
            label.Content = word;
            var width = Math.Min(historyLineWidth, label.PreferredWidth + aroundWord);
            if (left > 0 && left + width > historyLineWidth)
                (left, line) = (0, line + 1);
            chip.Size = chip.Size with { X = width };
            chip.AnchoredPosition = new(left, -line * historyLine);
            left += width + historySpace;
            var button = chip.GetComponent<Button>()!;
            button.onClick.Clear();
            button.onClick.Add(() => SearchAgain(word));
        });
        chips.Size = chips.Size with { Y = line * historyLine + 80 };
    }

    void SearchAgain(string word)
    {
        m_isHistoryClick = true;
        input.Content = word;
        Submit();
    }

    void ClearHistory()
    {
        Data.ClearSearchHistory();
        ShowHistory();
        UIManager.Inst.MakeSpecifyToast("history_clear");
    }

    // Searching

    void Submit()
    {
        if (string.IsNullOrWhiteSpace(input.Content))
            return;
        Search(false);
        TrackEventManager.Tag("1000030", "search_click", "search", 1, "search_keyword", input.Content, "words_type", m_isHistoryClick ? "2" : "1");
    }

    void Search(bool tellsFailure)
    {
        var mine = ++search;
        (searchEmpty, searchFail) = (0, 0);
        ShowOnly(null);
        CRPlazaLogic.Inst.RequestSearch(input.Content.Trim(), found => Take(() => Show(nodeRoom, rooms, found, static (row, room) => row.GetComponent<CRSearchWidget>()!.Show(room), tellsFailure)),
            found => Take(() => Show(nodeUser, users, found, static (row, user) => row.GetComponent<SearchUserItem>()!.Show(user), tellsFailure)), () => Take(() => Fail(tellsFailure)));

        void Take(Action show)
        {
            if (!IsDestroyed && mine == search)
                show();
        }
    }

    void Show<T>(Node block, Node list, List<T> found, Action<Node, T> showRow, bool tellsFailure)
    {
        block.SetActive(found.Count > 0);
        list.ShowRows(found, showRow);
        searchEmpty += found.Count == 0 ? 1 : 0;
        ShowNothing(tellsFailure);
    }

    void Fail(bool tells)
    {
        searchFail++;
        ShowNothing(tells);
    }

    /// <summary>What could not be asked for may well be there.</summary>
    void ShowNothing(bool tellsFailure)
    {
        if (searchEmpty + searchFail < 2)
            return;
        noResult.SetActive(searchFail == 0);
        netError.SetActive(searchFail > 0);
        if (searchFail > 0 && tellsFailure)
            UIManager.Inst.ToastByID("net_error");
    }
}

/// <summary>A room that was found.</summary>
public sealed class CRSearchWidget : Component
{
    const int LongestName = 40, AnyCountry = 1;

    [Bind] readonly Image imgHead = null!;
    [Bind] readonly Image flag = null!;
    [Bind] readonly EmojiText.EmojiText txtName = null!;
    [Bind] readonly Text txtID = null!;
    [Bind] readonly Node official = null!;
    [Bind] readonly CRTypeWidget chatType = null!;
    [Bind] readonly CRHotWidget hot = null!;

    SearchRoomView? room;

    protected override void OnCreated() => GetComponent<Button>()!.onClick.Add(() => UIHelper.EnterChatRoom(room!.barIdx, "Search"));

    public void Show(SearchRoomView found)
    {
        room = found;
        txtName.OptimizeName(found.Name, LongestName);
        txtID.Content = $"ID {found.prettyId}";
        official.SetActive(found.isOfficial);
        chatType.SetType(found.barType);
        hot.SetHot(found.onlineNum);
        AssetLoader.GetCountryPic(PlayerData.Inst.GetCountryData(found.countryId, AnyCountry)?.flagUrl, flag);
        imgHead.Sprite = null;
        imgHead.LoadInPlace(found.barImage, ResEnum.RoomPic);
    }
}

/// <summary>A player who was found. Whoever is no friend yet can be asked.</summary>
public sealed class SearchUserItem : Component
{
    [Bind] readonly Button btnAdd = null!;
    [Bind] readonly Node asked = null!;
    [Bind] readonly Node friend = null!;

    UserView? user;

    protected override void OnCreated()
    {
        btnAdd.onClick.Add(() => HallNet.Inst.SendAddFriendMsgRequestByIdx((int)user!.Id));
        Node.GetOrAddComponent<Button>().onClick.Add(GetComponentInChildren<HeadInfo>()!.OpenCard);
    }

    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.OnFriend, ShowFriendship);
        ShowFriendship();
    }

    public void Show(UserView found)
    {
        user = found;
        GetComponent<PlayerDataShow>()!.Show(found, $"ID {found.prettyId}");
        ShowFriendship();
    }

    void ShowFriendship()
    {
        if (user == null)
            return;
        var (id, isFriend) = ((int)user.Id, GameData.Inst.IsFriend(user.Id, true));
        btnAdd.Node.SetActive(!isFriend && !GameData.Inst.IsAsked(id));
        asked.SetActive(!isFriend && GameData.Inst.IsAsked(id));
        friend.SetActive(isFriend && id != PlayerData.Inst.id);
    }
}
