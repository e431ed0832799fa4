using Vorna;
using Xclient;

namespace SlotMachine;

/// <summary>The place of the chosen stake in the list of stakes; each player has his own.</summary>
public sealed class SlotBetIndex() : CacheWithID<int>(PPDefine.SlotMachineSlotBetIndex, "0");

/// <summary>What the slot machine knows of the server.</summary>
public sealed class SlotMachineData
{
    const int MessageNum = 30, NoRank = int.MaxValue, HighBet = 10000;

    readonly SlotBetIndex _slotBetIndex = new();
    readonly SlotColumn[] _slotTestWantColumns = [.. Enumerable.Range(0, SlotLines.Reels).Select(static _ => new SlotColumn())];
    readonly StartSlotGameRes _slotDefaultColumns = new();
    int _loadMaxIndex = -1, _highRank = NoRank, _slotPopupCount;
    long _currentRankTime = -1;

    public SlotMachineModel? Model { get; private set; }

    /// <summary>The result that the reels show, which may be the last free spin.</summary>
    public ISlotMachineResultEffectShow? SlotMachineLastResult { get; set; }

    /// <summary>The answer to the spin that runs; null until it has come.</summary>
    public StartSlotGameRes? CurrentSlotRes { get; set; }

    /// <summary>The luck of the others, oldest first.</summary>
    public List<SlotGameRewardMessage> Messages { get; private set; } = [];

    public SlotGameShowRankRes? PoolRank { get; set; }

    /// <summary>What the player sees of his coins while a result is revealed bit by bit.</summary>
    public long TempResultBalance { get; set; }

    public long EndTimeSpan { get; private set; }

    public int CurrentMyRank { get; private set; } = NoRank;

    /// <summary>Spins since the machine was entered; the answer to a spin carries its number.</summary>
    public long SlotSpinCount { get; private set; }

    /// <summary>Developers choose what the reels show, row by row.</summary>
    public bool IsSlotTestOpenWant { get; set; }

    public List<SlotSymbol> SlotTestWantItems { get; set; } = [];

    public void SetEndTime(long time) => EndTimeSpan = time;

    public void AddSlotSpineCount() => SlotSpinCount++;

    // Stakes

    int[] Chips => Model?.Chips ?? [];

    /// <summary>−1 when the server has told no stakes.</summary>
    public int CurrentBet
    {
        get
        {
            if (Chips.Length == 0)
                return -1;
            _slotBetIndex.Value = Math.Clamp(_slotBetIndex.Value, 0, Chips.Length - 1);
            return Chips[_slotBetIndex.Value];
        }
    }

    public int MinBet => Chips.Length > 0 ? Chips[0] : -1;

    public void BetChange(bool isAdd)
    {
        if (CurrentBet > 0)
            _slotBetIndex.Value = (_slotBetIndex.Value + (isAdd ? 1 : Chips.Length - 1)) % Chips.Length;
    }

    /// <summary>Chooses the highest stake that the player can pay.</summary>
    public void PreferBet()
    {
        var best = Array.FindLastIndex(Chips, static chip => PlayerData.Inst.gold >= chip);
        if (best >= 0)
            _slotBetIndex.Value = best;
    }

    // The machine

    public void SetData(SlotMachineModel model)
    {
        Model = model;
        Messages = model.winHisLists ?? [];
        foreach (var (index, message) in Messages.Index())
            (message.LoadIndex, message.ShowStr) = (index, message.GenMessageStr());
        _loadMaxIndex = Messages.Count - 1;
        SyncCurrentRankInfo(model.Board, true);
    }

    public void Clear()
    {
        Messages.Clear();
        SlotSpinCount = 0;
        (SlotMachineLastResult, CurrentSlotRes) = (null, null);
    }

    // Signs

    /// <summary>A sign that passes by, as often as the server says.</summary>
    public SlotSymbol GenRandomItem()
    {
        var isHigh = CurrentBet > HighBet;
        var table = (isHigh ? Model?.symTable2s : Model?.symTables) ?? [];
        var total = 0;
        foreach (var cell in table)
            total += cell.Weight;
        var left = total > 0 ? Random.Shared.Next(total) : 0;
        foreach (var cell in table)
        {
            left -= cell.Weight;
            if (left < 0)
                return cell.Name;
        }
        return GetActualRandomSymbol(isHigh);
    }

    public static SlotSymbol GetActualRandomSymbol(bool isHighLevel) =>
        (SlotSymbol)Random.Shared.Next((int)SlotSymbol.SymScatter2) is var symbol && symbol == SlotSymbol.SymScatter && isHighLevel ? SlotSymbol.SymScatter2 : symbol;

    public static SlotSymbol GetSymbolWithoutLimit() => SlotMachineDefine.SymbolWithoutFilter[Random.Shared.Next(SlotMachineDefine.SymbolWithoutFilter.Length)];

    public StartSlotGameRes GetDefaultReels() => GetDefaultReels(Random.Shared.Next(SlotMachineDefine.DefaultReels.Length));

    /// <summary>Always the same object: nobody keeps it.</summary>
    public StartSlotGameRes GetDefaultReels(int idx)
    {
        _slotDefaultColumns.Reels = [.. Enumerable.Range(0, SlotLines.Reels).Select(static _ => new SlotColumn())];
        foreach (var (place, number) in SlotMachineDefine.DefaultReels[idx].Index())
            _slotDefaultColumns.Reels[place % SlotLines.Reels].Rows.Add(new() { Name = (SlotSymbol)(number - '0') });
        return _slotDefaultColumns;
    }

    /// <summary>What developers want to see; null in play.</summary>
    public SlotColumn[]? ConvertToSlotColumns()
    {
        if (!IsSlotTestOpenWant)
            return null;
        foreach (var column in _slotTestWantColumns)
            column.Rows.Clear();
        foreach (var (place, symbol) in SlotTestWantItems.Index())
            _slotTestWantColumns[place % SlotLines.Reels].Rows.Add(new() { Name = symbol });
        return _slotTestWantColumns;
    }

    // The luck of the others

    public int LoadMinIndex => _loadMaxIndex - Messages.Count + 1;

    public void AddMessage(SlotGameRewardMessage? msg)
    {
        if (msg == null)
            return;
        if (Messages.Count >= MessageNum)
            Messages.RemoveAt(0);
        (msg.LoadIndex, msg.ShowStr) = (++_loadMaxIndex, msg.GenMessageStr());
        Messages.Add(msg);
    }

    /// <summary>The one after the one that was shown last; after the newest the oldest comes again.</summary>
    /// <param name="isInit">None comes again.</param>
    public SlotGameRewardMessage? GetNextIndexItem(int curIndex, bool isInit)
    {
        var next = curIndex + 1;
        if (Messages.Count == 0 || isInit && next > _loadMaxIndex)
            return null;
        if (next < LoadMinIndex || next > _loadMaxIndex)
            next = LoadMinIndex;
        return Messages[next - LoadMinIndex];
    }

    /// <summary>Tells when the player has climbed among the winners of the same day.</summary>
    public void SyncCurrentRankInfo(ISlotMachineRank? board, bool isInit)
    {
        if (isInit)
            (CurrentMyRank, _highRank, _currentRankTime) = (NoRank, NoRank, -1);
        if (board == null)
            return;
        var (highest, day) = (_highRank, _currentRankTime);
        _currentRankTime = TimeHelper.ConvertToNextDayStartTimestamp(board.GetUpdateTime());
        CurrentMyRank = board.GetSlotGameUsers().Find(static user => user.GetIdx() == PlayerData.Inst.id)?.Rank ?? NoRank;
        _highRank = Math.Min(_highRank, CurrentMyRank);
        if (_currentRankTime == day && _highRank < highest)
            EventManager.Invoke(EventEnum.SlotMachineMyRankChange);
    }

    // Boxes over the machine hold the reels

    public bool IsPauseSlotPopup => _slotPopupCount > 0;

    public void SlotPopupStart() => _slotPopupCount++;

    public void SlotPopupFinish() => _slotPopupCount = Math.Max(0, _slotPopupCount - 1);

    public void ClearSlotPopupCount() => _slotPopupCount = 0;
}
