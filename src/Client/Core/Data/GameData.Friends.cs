using System.Text.Json;
using GameHall;
using Vorna.Engine;

namespace Vorna;

// Friends, those who ask to be one, and those with whom the player has played.
public sealed partial class GameData
{
    const int MostRequests = 100;
    const float TimeForMarks = 0.5f;

    public FriendList friendList { get; } = new();

    public int m_friendMAxLimit;

    /// <summary>Who asks, the newest first.</summary>
    public List<PlayerShowInfo> m_friendRequestList => requests.Value;

    readonly OfPlayer<List<PlayerShowInfo>> requests = new(static _ => []), recent = new(static _ => []);

    /// <summary>Whose requests the player has seen.</summary>
    public List<int> m_friendRequestReadList => read.Value;

    readonly OfPlayer<List<int>> read = new(static _ => []);

    /// <summary>With whom the player has played, without his friends.</summary>
    public List<PlayerShowInfo> m_recentList => recent.Value;

    readonly Dictionary<int, PlayerWearedMedalInfo> m_playerWearedMedalDic = [];

    /// <summary>Whom the player has asked since he came online. Nobody tells him later who has refused meanwhile.</summary>
    readonly HashSet<int> asked = [];

    public int GetFriendMAxLimit => m_friendMAxLimit;

    public void SetFriendMAxLimit(int limit) => m_friendMAxLimit = limit;

    public bool IsFriend(long id, bool includeMyself) =>
        id == PlayerData.Inst.id ? includeMyself : friendList.Value != null && friendList.friendHash.ContainsKey(id);

    public PlayerShowInfo? GetGameFriendById(int id) => friendList.Value == null ? null : friendList.friendHash.GetValueOrDefault(id);

    /// <summary>Whether the player has asked somebody to be his friend, who hasn't answered yet.</summary>
    public bool IsAsked(int id) => asked.Contains(id);

    public void KeepAsked(int id)
    {
        if (asked.Add(id))
            EventManager.Inst.OnFriend.Invoke();
    }

    public void ForgetAsked(int id)
    {
        if (asked.Remove(id))
            EventManager.Inst.OnFriend.Invoke();
    }

    public void ForgetAllAsked()
    {
        if (asked.Count == 0)
            return;
        asked.Clear();
        EventManager.Inst.OnFriend.Invoke();
    }

    public void AddFriend(PlayerShowInfo info)
    {
        asked.Remove(info.Idx);
        if (IsFriend(info.Idx, false))
            return;
        friendList.Add(info);
        EventManager.Inst.OnFriend.Invoke();
    }

    public void RemoveFriend(int id)
    {
        friendList.Remove(id);
        EventManager.Inst.OnFriend.Invoke();
    }

    /// <summary>Takes what the hall tells of somebody, whoever it is.</summary>
    public void UpdateFriend(PlayerShowInfo player)
    {
        if (friendList.Update(player))
            EventManager.Inst.OnFriend.Invoke();
    }

    public void GetFriendList(FriendListResponse info)
    {
        friendList.Update([.. info.playerLists]);
        EventManager.Inst.OnFriend.Invoke();
        EventManager.Inst.OnFaceFriend.Invoke();
        RelationLogic.Inst.OnFriends(info);
    }

    // Requests

    public bool IsFriendRequest(int id) => m_friendRequestList.Exists(asker => asker.Idx == id);

    /// <summary>How many requests the player has not seen.</summary>
    public int GetNewFriendRequest => m_friendRequestList.Count(asker => !m_friendRequestReadList.Contains(asker.Idx));

    /// <summary>Keeps the oldest and refuses what is too much.</summary>
    public void GetFrinedrequestList(FriendAddListResponse info)
    {
        m_friendRequestList.Clear();
        m_friendRequestList.AddRange(info.msgLists.OrderByDescending(static message => message.createTime).Select(static message => message.Player).OfType<PlayerShowInfo>());
        EventManager.Inst.OnFriendRequest.Invoke();
        for (var surplus = m_friendRequestList.Count - MostRequests; surplus > 0; surplus--)
        {
            HallNet.Inst.RejectAddFriend(m_friendRequestList[surplus - 1].Idx);
            m_friendRequestList.RemoveAt(surplus - 1);
        }
        TimerManager.DelayCall(Scene.Current.Root, TimeForMarks, () =>
        {
            DealFriedRequestRedDot(true);
            EventManager.Inst.OnFriendRequest.Invoke();
        });
    }

    public void AddFriendReponse(int id, PlayerShowInfo info)
    {
        m_friendRequestList.RemoveAll(asker => asker.Idx == id);
        m_friendRequestList.Insert(0, info);
        if (m_friendRequestList.Count > MostRequests + 1)
        {
            HallNet.Inst.RejectAddFriend(m_friendRequestList[^1].Idx);
            m_friendRequestList.RemoveAt(m_friendRequestList.Count - 1);
        }
        DealFriedRequestRedDot(true);
        EventManager.Inst.OnFriendRequest.Invoke();
    }

    public void RemoveFriendReponse(int id)
    {
        var place = m_friendRequestList.FindIndex(asker => asker.Idx == id);
        if (place < 0)
            return;
        m_friendRequestList.RemoveAt(place);
        m_friendRequestReadList.Remove(id);
        EventManager.Inst.OnFriendRequest.Invoke();
    }

    public void SetFriendRequestRead() =>
        m_friendRequestReadList.AddRange(m_friendRequestList.Select(static asker => asker.Idx).Except(m_friendRequestReadList).ToArray());

    /// <summary>Brings the kept marks of what the player has seen in step with the requests.</summary>
    /// <param name="delete">Whether marks of requests that are gone are forgotten.</param>
    public void DealFriedRequestRedDot(bool delete)
    {
        var marks = FriendRequestMarks.Read();
        if (delete)
            marks.RemoveAll(mark => !IsFriendRequest(mark.fromId));
        foreach (var asker in m_friendRequestList)
        {
            if (marks.Find(mark => mark.fromId == asker.Idx) is not { } known)
                marks.Add(new Table_FriendRequest { fromId = asker.Idx });
            else if (known.isRead == 1 && !m_friendRequestReadList.Contains(asker.Idx))
                m_friendRequestReadList.Add(asker.Idx);
        }
        FriendRequestMarks.Keep(marks);
    }

    // Players of before, and medals

    public void GetRecentList(PlayerRecentResponse info)
    {
        m_recentList.Clear();
        m_recentList.AddRange(info.playerLists.Where(player => !IsFriend(player.Idx, false)));
        EventManager.Inst.OnRecent.Invoke();
    }

    public void RemoveItemInRecentList(int id)
    {
        var place = m_recentList.FindIndex(player => player.Idx == id);
        if (place >= 0)
            m_recentList.RemoveAt(place);
    }

    public void SetFriendWearedMedalInfo(List<PlayerWearedMedalInfo> list)
    {
        foreach (var medals in list)
            m_playerWearedMedalDic[medals.Idx] = medals;
        EventManager.Inst.OnFriend.Invoke();
        EventManager.Inst.OnFaceFriend.Invoke();
    }

    public PlayerWearedMedalInfo? GetPlayerWearedMedalInfo(int id) => m_playerWearedMedalDic.GetValueOrDefault(id);
}

/// <summary>Whether the player has seen somebody's request, as it is kept.</summary>
public sealed class Table_FriendRequest
{
    public int fromId;
    public int isRead;
}

/// <summary>The kept marks of the player who is logged in.</summary>
public static class FriendRequestMarks
{
    static string Key => $"{PPDefine.str_friendRequest}{PlayerData.Inst.id}";

    public static List<Table_FriendRequest> Read()
    {
        try
        {
            return JsonSerializer.Deserialize<List<Table_FriendRequest>>(PlayerPrefs.GetString(Key, "[]"), Utils.JsonSerializerOptions) ?? [];
        }
        catch (JsonException)
        {
            return [];
        }
    }

    public static void Keep(List<Table_FriendRequest> marks) => PlayerPrefs.SetString(Key, JsonSerializer.Serialize(marks, Utils.JsonSerializerOptions));

    /// <summary>The player has seen what one of them wants.</summary>
    public static void SetRead(int from)
    {
        var marks = Read();
        foreach (var mark in marks.Where(mark => mark.fromId == from))
            mark.isRead = 1;
        Keep(marks);
        GameData.Inst.DealFriedRequestRedDot(marks.Exists(static mark => mark.isRead == 0));
    }

    /// <summary>The player has opened the list of requests.</summary>
    public static void SetAllRead()
    {
        var marks = Read();
        foreach (var mark in marks)
            mark.isRead = 1;
        Keep(marks);
        GameData.Inst.DealFriedRequestRedDot(false);
    }
}
