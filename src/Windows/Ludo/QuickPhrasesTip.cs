using System.Numerics;
using ChessGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>After a capture or an arrival in a game of two it offers something to say, once for each of them.</summary>
public sealed class QuickPhrasesTip : Component
{
    const int Capture = 1, Arrival = 2;
    const float ShownFor = 10, MotionTime = 0.25f;

    [Bind] readonly Node nodeBody = null!;
    [Bind] readonly ChatItem[] items_word = null!;
    [Bind] readonly EmojiItem items_emoji = null!;

    readonly HashSet<int> toastHistory = [];

    static LDGameManager Game => LDGameManager.Inst;

    protected override void OnEnabled()
    {
        EventManager.Inst.ShowQuickPhrasesEvent += ShowQuickPhrases;
        EventManager.Inst.HideQuickPhrasesEvent += HideEffect;
        nodeBody.SetActive(false);
    }

    protected override void OnDisabled()
    {
        EventManager.Inst.ShowQuickPhrasesEvent -= ShowQuickPhrases;
        EventManager.Inst.HideQuickPhrasesEvent -= HideEffect;
        CancelScheduled(nameof(HideEffect));
    }

    void ShowQuickPhrases(int playerId, int happened)
    {
        if (Game.IsWatching || Game.RoomInfo is not { MatchType: MatchType.PUBLIC, playerNum: 2 } || !toastHistory.Add(happened))
            return;
        var mode = global::Game.GameHallMgr.Inst?.MiniModeMgr;
        var isOwn = playerId == PlayerData.Inst.id;
        var offers = happened switch
        {
            Capture => mode?.GetEventEatQuickPhrases(isOwn),
            Arrival => mode?.GetEventEndQuickPhrases(isOwn),
            _ => null,
        };
        if (offers is not { Count: > 0 })
            return;

        var phrases = IdsOf(QuickPhrasesType.QuickPhrasesType).Where(static id => id >= 1 && id <= LudoDefine.chatWords.Length).ToArray();
        foreach (var (index, item) in items_word.Index())
        {
            item.Node.SetActive(index < phrases.Length);
            if (index < phrases.Length)
                item.SetBasicInfo(LudoDefine.chatWords[phrases[index] - 1]);
        }
        var face = IdsOf(QuickPhrasesType.QuickEmojiType).Take(1).Select(static id => VornaEmojiLogic.Inst.LogicData.EmojiConfigs.Find(emoji => emoji.emojiId == id)).FirstOrDefault();
        items_emoji.Node.SetActive(face != null);
        if (face != null)
            items_emoji.SetBasicInfo(face);
        ShowEffect();

        IEnumerable<int> IdsOf(QuickPhrasesType type) => offers.GetValueOrDefault(type) ?? [];
    }

    void ShowEffect()
    {
        CancelScheduled(nameof(HideEffect));
        After(ShownFor, HideEffect);
        nodeBody.KillTweens();
        nodeBody.SetActive(true);
        nodeBody.Scale = new Vector2(0.3f);
        nodeBody.ScaleTo(1, MotionTime).With(Eases.OutBack);
    }

    void HideEffect()
    {
        CancelScheduled(nameof(HideEffect));
        if (nodeBody.ActiveSelf)
            nodeBody.ScaleTo(0, MotionTime).With(Eases.OutQuad).Then(() => nodeBody.SetActive(false));
    }
}
