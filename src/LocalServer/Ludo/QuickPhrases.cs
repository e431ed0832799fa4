using ChessGame;
using static ChessGame.RoundActionType;
using static ChessGame.RoundWinOrFail;

namespace Vorna.LocalServer.Ludo;

/// <summary>What clients offer to say after a capture or an arrival: phrases and faces by their numbers there.</summary>
static class QuickPhrases
{
    public static QuickPhrasesResponse Message { get; } = Write(
        (RoundEat, RoundWin, Phrases: [7, 11], Face: 1, Throws: [40003]),
        (RoundEat, RoundFail, Phrases: [3, 9], Face: 3, Throws: [40001, 40002]),
        (RoundToEnd, RoundWin, Phrases: [7, 10], Face: 7, Throws: [40004]),
        (RoundToEnd, RoundFail, Phrases: [5, 4], Face: 6, Throws: [40003, 40001]));

    /// <summary>The faces among them, as they are said.</summary>
    static readonly Dictionary<int, string> faces = new() { [1] = "icon_emoji_laugh", [3] = "icon_emoji_cry", [6] = "icon_emoji_wow", [7] = "icon_emoji_party-face" };

    /// <summary>The phrases and faces for one moment, as they are said.</summary>
    /// <param name="isOwn">For whoever has captured or arrived; otherwise for the others.</param>
    public static string[] For(RoundActionType action, bool isOwn) =>
    [
        .. Message.quickMsgs.Where(offer => offer.roundActionType == action && offer.roundWinOrFail == (isOwn ? RoundWin : RoundFail) && offer.quickPhrasesType != QuickPhrasesType.QuickPropType)
            .Select(static offer => offer.quickPhrasesType == QuickPhrasesType.QuickEmojiType ? faces[offer.quickMsgId] : ReadyPhrases.All[offer.quickMsgId - 1]),
    ];

    static QuickPhrasesResponse Write(params (RoundActionType Action, RoundWinOrFail Side, int[] Phrases, int Face, int[] Throws)[] offers)
    {
        var message = new QuickPhrasesResponse();
        foreach (var (action, side, phrases, face, throws) in offers)
        {
            message.quickMsgs.AddRange(phrases.Select(id => Offer(QuickPhrasesType.QuickPhrasesType, id)));
            message.quickMsgs.Add(Offer(QuickPhrasesType.QuickEmojiType, face));
            message.quickMsgs.AddRange(throws.Select(id => Offer(QuickPhrasesType.QuickPropType, id)));

            QuickMsg Offer(QuickPhrasesType type, int id) => new() { quickPhrasesType = type, roundActionType = action, roundWinOrFail = side, quickMsgId = id };
        }
        return message;
    }
}
