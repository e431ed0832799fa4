using Common;

namespace Vorna;

/// <summary>How often the dice may still be thrown again, and at what price.</summary>
public sealed class UndoInfo
{
    public int adUndoNum;
    public UndoCardInfo? undoCardInfo;
    public int maxUndoNum;
    public int maxTurnUndoNum;
    public int currentUndoNum;
    public int currentTurnUndoNum;
    public int[] undoFees = [];

    public int undoTotalRemain => maxUndoNum - currentUndoNum;

    public int undoTurnRemain => maxTurnUndoNum - currentTurnUndoNum;

    public int undoCost => currentUndoNum < undoFees.Length ? undoFees[currentUndoNum] : 0;

    public UndoType undoType
    {
        get
        {
            if (undoCost == 0 || PlayerData.Inst.level <= LDConfig.UndoFreeLevel && currentUndoNum == 0)
                return UndoType.Free;
            if (adUndoNum > 0)
                return UndoType.Ad;
            return undoCardInfo is { undoCardNum: > 0 } card && card.undoCardEndTime > TimeHelper.ServerMilliseconds ? UndoType.UndoCard : UndoType.Cost;
        }
    }

    public void Clear()
    {
        adUndoNum = maxUndoNum = maxTurnUndoNum = currentUndoNum = currentTurnUndoNum = 0;
        undoCardInfo = null;
    }
}
