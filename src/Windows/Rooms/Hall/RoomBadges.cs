using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

/// <summary>How many people are in a room.</summary>
public sealed class CRHotWidget : Component
{
    const int Most = 9999;

    [Bind] readonly Text txtHot = null!;

    public void SetHot(int num) => txtHot.Content = num > Most ? $"{num:N0}+" : $"{num:N0}";
}

/// <summary>What the player is in a room, and what he did for it.</summary>
public sealed class CRJoinedWidget : Component
{
    const int Owner = 1, Admin = 2, Member = 3;

    [Bind] readonly Node owner = null!;
    [Bind] readonly Node admin = null!;
    [Bind] readonly Node member = null!;
    [Bind] readonly Text txtNum = null!;

    public void SetInfo(RoomView room)
    {
        owner.SetActive(room.Role == Owner);
        admin.SetActive(room.Role == Admin);
        member.SetActive(room.Role == Member);
        txtNum.Content = $"{room.Score:N0}";
    }
}

/// <summary>What kind of room it is, if its owner has a better one than everybody.</summary>
public sealed class CRTypeWidget : Component
{
    [Bind] readonly Node type1 = null!;
    [Bind] readonly Node type2 = null!;
    [Bind] readonly Node type3 = null!;
    [Bind] readonly Node type4 = null!;

    public void SetType(int type)
    {
        var marks = (Node[])[type1, type2, type3, type4];
        for (var i = 0; i < marks.Length; i++)
            marks[i].SetActive(type == i + 2);
        Node.SetActive(Array.Exists(marks, mark => mark.ActiveSelf));
    }
}

/// <summary>The games that are played in a room, one after another.</summary>
public sealed class AutoScrollRoomEvent : SimpleAutoScrollPageView<GameInRoom>
{
    public void Load(List<GameInRoom> games)
    {
        Node.SetActive(games.Count > 0);
        if (games.Count > 0)
            LoadInner(games);
    }

    protected override ListItem? OnGetItemByIndex(List view, GameInRoom game)
    {
        var item = view.NewItem()!;
        item.Node.Find("picture")!.GetComponent<Image>()!.Sprite = Pictures.Load(game switch
        {
            GameInRoom.GameTurnTable => "Textures/Emoji/wheel",
            GameInRoom.GameTraditionalBingo => "Textures/Look/ball-21",
            _ => "Textures/Look/red-pack",
        });
        return item;
    }
}

/// <summary>What a room is about, in the player's language.</summary>
public sealed class CRLabelWidget : Component
{
    [Bind] readonly Text Label = null!;

    int id;

    protected override void OnCreated()
    {
        Hear(EventManager.Inst.UpdateLabel, Show);
        Show();
    }

    public void SetLabel(int labelID)
    {
        id = labelID;
        Show();
    }

    void Show()
    {
        var label = CRPlazaLogic.Inst.LogicData.GetLabelByID(id);
        Label.Content = label?.Name ?? "";
        Node.SetActive(label != null);
    }
}
