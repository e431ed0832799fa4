using ChessGame;
using Common;
using Vorna;

namespace Game.Hall;

/// <summary>What a player can say with one tap after a capture or at the end of a game. The game server sends the lists.</summary>
public sealed class GameQuickPhrases
{
    readonly Dictionary<(bool Winner, RoundActionType Action), Dictionary<QuickPhrasesType, List<int>>> phrases = [];
    bool updateData;

    public void Init()
    {
        UnInit();
        EventManager.Inst.QuickPhrasesEvent += QuickPhrasesEvent;
        updateData = false;
    }

    /// <summary>Lists that have just come outlive a reconnect.</summary>
    public void UnInit()
    {
        EventManager.Inst.QuickPhrasesEvent -= QuickPhrasesEvent;
        if (!updateData)
            phrases.Clear();
    }

    static bool IsOpen => DynamicConfigFSMgr.Inst.GetFunctionOpenType(FunctionOpenType.GameQuickPhrases);

    public Dictionary<QuickPhrasesType, List<int>>? GetEventEatQuickPhrases(bool winner) => IsOpen ? GetDict(winner, RoundActionType.RoundEat) : null;

    public Dictionary<QuickPhrasesType, List<int>>? GetEventEndQuickPhrases(bool winner) => IsOpen ? GetDict(winner, RoundActionType.RoundToEnd) : null;

    public Dictionary<QuickPhrasesType, List<int>>? GetDict(bool winner, RoundActionType actionType) => phrases.GetValueOrDefault((winner, actionType));

    void QuickPhrasesEvent(QuickPhrasesResponse? response)
    {
        if (response == null)
            return;
        updateData = true;
        phrases.Clear();
        foreach (var winner in (bool[])[true, false])
        {
            phrases[(winner, RoundActionType.RoundToEnd)] = [];
            phrases[(winner, RoundActionType.RoundEat)] = [];
        }
        foreach (var phrase in response.quickMsgs)
        {
            if (GetDict(phrase.roundWinOrFail == RoundWinOrFail.RoundWin, phrase.roundActionType) is not { } lists)
                continue;
            if (!lists.TryGetValue(phrase.quickPhrasesType, out var list))
                lists[phrase.quickPhrasesType] = list = [];
            list.Add(phrase.quickMsgId);
        }
    }
}
