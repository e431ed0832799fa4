using Vorna;
using Web;

namespace ChatRoom;

/// <summary>The words that the owner can give to people.</summary>
public sealed class ClientDeckLabelList(RespDeckLabelList list)
{
    public List<DeckLabel> Labels => list.Labels;

    public DeckLabel? Find(int id) => list.Labels.Find(label => label.Id == id);
}

/// <summary>Who has one, and how many may.</summary>
public sealed class ClientDeckLabelUserList(RespDeckLabelUserList list)
{
    public List<DeckLabelUser> Users => list.Lists;
    public int Vip => list.Vip;
    public int Max => list.Max;

    public void Replace(IEnumerable<DeckLabelUser> users) => list.Lists = [.. users];
}

// The labels of the room's owner, and whom he has chosen to lose theirs.
public sealed partial class RoomData
{
    public readonly BindProperty<ClientDeckLabelList> deckLabelList = new();

    public readonly BindProperty<ClientDeckLabelUserList> deckLabelUserList = new();

    public readonly List<long> recodeMakeList = [];

    public long[] deletUserArray = [];

    /// <summary>False while people are chosen.</summary>
    public bool _isEditor = true;

    public bool GetStatusByUid(long uid) => recodeMakeList.Contains(uid);

    public void SetStatusByUid(long uid, bool on)
    {
        recodeMakeList.Remove(uid);
        if (on)
            recodeMakeList.Add(uid);
    }

    public int GetRecodeMaskCount() => recodeMakeList.Count;

    public long[] GetDeletUserList() => deletUserArray = [.. recodeMakeList];

    public void ClearDataWhenDeletSuccsess()
    {
        recodeMakeList.Clear();
        deletUserArray = [];
    }

    public void ClearDataWhenCloseEditor()
    {
        ClearDataWhenDeletSuccsess();
        _isEditor = true;
    }
}
