using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

/// <summary>So many of a thing.</summary>
public sealed record BagCount(long Id, int Count);

/// <summary>The things in the player's backpack, by their keys and in the server's order, and which of them he has not looked at yet.</summary>
public sealed class BagData : MapContainer<long, GoodsItem>
{
    /// <summary>Kinds of pieces that can be put together.</summary>
    public readonly int[] CanCompoundList = [BagItems.CarPieces, BagItems.HeadFramePieces, BagItems.RipplePieces, BagItems.RoomFramePieces];

    KeyChain<BagCount>? m_UncheckKeyChain, m_CheckKeyChain;

    /// <summary>A list has come from the server.</summary>
    public bool dirty { get; private set; }

    /// <summary>As the server sent it last.</summary>
    public List<GoodsItem>? list { get; private set; }

    /// <summary>When it was so, in server seconds.</summary>
    public long timestamp;

    // The row of gifts that goes on when the window is opened again

    public int combo, sendCountIndex, sendCount = 1;
    public double comboTimestamp;
    public long comboKey1, comboKey2;

    public GoodsItem? currentSelectItem;

    public bool isInGuide;

    double comesUntil;

    /// <summary>It is about to open by itself, and nothing else should.</summary>
    public bool IsComing => Clock.RealTime < comesUntil;

    public void ComesWithin(float seconds) => comesUntil = Clock.RealTime + seconds;

    static string uncheckKey => Util.UserKey("BagUncheck");
    static string checkKey => Util.UserKey("BagCheck");

    /// <summary>What has come and was not looked at yet.</summary>
    public KeyChain<BagCount> uncheckKeyChain => m_UncheckKeyChain ??= KeyChain<BagCount>.Load(uncheckKey);

    /// <summary>How many there were when he last looked.</summary>
    public KeyChain<BagCount> checkKeyChain => m_CheckKeyChain ??= KeyChain<BagCount>.Load(checkKey);

    public int totalCount => ToValueList().Sum(static item => (int)item.Num);
    public int uncheckCount => uncheckKeyChain.Sum(static entry => entry.Count);
    public int checkCount => checkKeyChain.Sum(static entry => entry.Count);

    public List<GoodsItem> datas
    {
        set
        {
            list = value;
            Clear();
            foreach (var item in value)
                Set(item.id, item);
            dirty = true;
        }
    }

    public static void Write(KeyChain<BagCount> chain, long id, int count) => chain.Set(entry => entry.Id == id, () => new BagCount(id, count));

    public void ClaerData()
    {
        dirty = false;
        (m_UncheckKeyChain, m_CheckKeyChain) = (null, null);
        Clear();
    }

    public void ClearComboData() => (combo, sendCountIndex, comboKey1, comboKey2, comboTimestamp) = (0, 0, 0, 0, 0);

    public void Save()
    {
        uncheckKeyChain.Save();
        if (dirty)
            checkKeyChain.Save();
    }

    /// <summary>Guests can give nothing from here, so they begin with something for themselves.</summary>
    public GoodsItem? GetFirstGuideItem() => ToValueList().Find(PlayerData.Inst.IsTourist ? IsForHimself : static item => item.Kind == BagObjectType.Gift) ?? GetByIndex(0);

    static bool IsForHimself(GoodsItem item) => item.Kind == BagObjectType.Expendable && !BagLogic.OtherOperationType(item.GoodsType).IsOther
        || item.Kind == BagObjectType.Piece && item.NeedCount > 0 && item.Num >= item.NeedCount;
}
