using Vorna;
using Web;

namespace ChatRoom;

/// <summary>What the shop of backgrounds offers, what the player has, and a place in the shop from which he can step on.</summary>
public sealed class ChatBackgroundData
{
    readonly Dictionary<long, ChatBackgroundSkinGoods> dictGoods = [];

    public List<ChatBackgroundSkinGoods> goodsList { get; } = [];

    /// <summary>The one that comes with the game is the first.</summary>
    public List<ChatBackgroundSkin> mineChatBackground { get; } = [];

    public static ChatBackgroundSkin defaultSkin => new(new RoomBackground { Id = 0, Name = LocalizationManager.GetLocalizationData("classic") });

    /// <summary>What the player's own room shows; 0 for what comes with the game.</summary>
    public long usingID { get; internal set; }

    /// <summary>What the room shows in which he is.</summary>
    public long ShownHere { get; internal set; }

    public bool isCollectedAll => goodsList.TrueForAll(goods => goods.owned);

    public int count => goodsList.Count;

    public int index { get; private set; }

    public ChatBackgroundSkinGoods? Current => Get(index);

    public bool IsStart => index == 0;

    public bool IsEnd => index + 1 >= count;

    public void Set(IEnumerable<RoomBackground> all)
    {
        goodsList.Clear();
        dictGoods.Clear();
        foreach (var one in all)
            Update(one);
    }

    public void Update(RoomBackground one)
    {
        var goods = new ChatBackgroundSkinGoods(one);
        var place = goodsList.FindIndex(known => known.id == one.Id);
        if (place < 0)
            goodsList.Add(goods);
        else
            goodsList[place] = goods;
        dictGoods[one.Id] = goods;
    }

    public void Remove(long id)
    {
        goodsList.RemoveAll(goods => goods.id == id);
        dictGoods.Remove(id);
    }

    public void SetMine(IEnumerable<RoomBackground>? own)
    {
        mineChatBackground.Clear();
        mineChatBackground.Add(defaultSkin);
        mineChatBackground.AddRange((own ?? []).Select(one => new ChatBackgroundSkin(one)));
    }

    public ChatBackgroundSkinGoods? Get(long id) => dictGoods.GetValueOrDefault(id);

    public ChatBackgroundSkinGoods? Get(int place) => goodsList.ElementAtOrDefault(place);

    public bool SetElement(ChatBackgroundSkinGoods? goods) => goods != null && SetIndex(goodsList.IndexOf(goods));

    public bool SetIndex(int place)
    {
        if (place < 0 || place >= count)
            return false;
        index = place;
        return true;
    }

    public bool MoveNext() => SetIndex(index + 1);

    public bool MoveLast() => SetIndex(index - 1);
}
