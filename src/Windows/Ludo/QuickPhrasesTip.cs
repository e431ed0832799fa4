/*
 * Fills a panel with phrases, an emoji and gifts when a capture or an arrival is reported, and
 * shows it for up to ten seconds, outside the player's own turns. ShowQuickPhrases fills it and
 * sets left; from then on OnTurn hides it with the remaining time kept, or shows it again.
 * HideEffect by itself drops the remaining time, so the offer doesn't come back.
 */
using System.Numerics;
using ChessGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>After a capture or an arrival in a game of two it offers something to say, once for each of them, and while the other one is on turn.</summary>
public sealed class QuickPhrasesTip : Component
{
    const int Capture = 1, Arrival = 2;
    const float ShownFor = 10, ShortestShown = 2, MotionTime = 0.25f;

    [Bind] readonly Node nodeBody = null!;
    [Bind] readonly ChatItem[] items_word = null!;
    [Bind] readonly EmojiItem items_emoji = null!;
    [Bind] readonly LDGiftItem[] items_prop = null!;

    readonly HashSet<int> toastHistory = [];

    /// <summary>For so long it can still be seen, in the turns of the other one.</summary>
    float left;

    double shownAt;

    static LDGameManager Game => LDGameManager.Inst;

    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.ShowQuickPhrasesEvent, ShowQuickPhrases);
        Hear(EventManager.Inst.HideQuickPhrasesEvent, HideEffect);
        Hear(EventManager.Inst.OnPlayerThrowStart, OnTurn);
        nodeBody.SetActive(false);
    }

    protected override void OnDisabled() => left = 0;

    /// <summary>Nothing distracts him from his own throw.</summary>
    void OnTurn(int playerId)
    {
        if (playerId != PlayerData.Inst.id)
        {
            if (left > ShortestShown)
                ShowEffect();
            return;
        }
        // Shown at 100 with 10 left and interrupted at 104, it keeps 6 for the next turn of the
        // other one; with 2 or less it would not be shown again. HideEffect sets left to 0, so the
        // rest is worked out before that call and put back after it.
        var rest = nodeBody.ActiveSelf ? left - (float)(Clock.Time - shownAt) : left;
        HideEffect();
        left = rest;
    }

    void ShowQuickPhrases(int playerId, int happened)
    {
        // Add stands last, so that a match refused by the other conditions doesn't use up the one
        // showing. The event does count as used when no offers are found below.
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

        // Ids count from 1 and the array from 0, so id 1 is chatWords[0]; ids outside the array
        // are dropped before they index it.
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
        ShowProps(IdsOf(QuickPhrasesType.QuickPropType));
        left = ShownFor;
        // On his own turn the filled panel only waits: left is set, and OnTurn shows it when the
        // other one starts to throw.
        if (Game.FocusPlayerId != PlayerData.Inst.id)
            ShowEffect();

        IEnumerable<int> IdsOf(QuickPhrasesType type) => offers.GetValueOrDefault(type) ?? [];
    }

    /// <summary>Things to throw at the other one.</summary>
    void ShowProps(IEnumerable<int> ids)
    {
        var target = Game.AvailableToSendGamePlayers.FirstOrDefault()?.Idx ?? 0;
        // OfType drops the nulls that Find returns for unknown ids. Without a target no gift is
        // offered.
        var gifts = target == 0 ? [] : ids.Select(static id => LDGiftManager.Inst.GiftConfigs.Find(gift => gift.Id == id)).OfType<GameHall.PropConfig>().ToArray();
        foreach (var (index, item) in items_prop.Index())
        {
            item.Node.SetActive(index < gifts.Length);
            if (index >= gifts.Length)
                continue;
            var gift = gifts[index];
            item.UpdateInfo(gift, target, (to, _) =>
            {
                if (GameNet.Inst.SendUserToGifts(gift, [to]))
                    HideEffect();
            });
        }
    }

    void ShowEffect()
    {
        shownAt = Clock.Time;
        AfterIfSeen(left, HideEffect);
        Surprise.Note(nodeBody);
        nodeBody.SetActive(true);
        nodeBody.Scale = new Vector2(0.3f);
        nodeBody.ScaleTo(1, MotionTime).With(Eases.OutBack);
    }

    void HideEffect()
    {
        left = 0;
        // A timer left over from this showing could otherwise cut the next one short.
        CancelScheduled(nameof(HideEffect));
        if (nodeBody.ActiveSelf)
            nodeBody.ScaleTo(0, MotionTime).With(Eases.OutQuad).Then(() => nodeBody.SetActive(false));
    }
}
