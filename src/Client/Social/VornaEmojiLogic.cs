using GameHall;
using Net.Message;
using Net.Message.Handle;

namespace Vorna;

/// <summary>The emojis that players can send at a table and in a room: those of the game itself and those of the server.</summary>
public sealed class VornaEmojiData
{
    public IUserData<HashSet<int>> VornaEmojisOwned { get; } = new();

    public List<AccountEmojiConfig> ServerEmojiConfigs = [];
    public List<AccountEmojiConfig> LocalEmojiConfigs = [];

    /// <summary>The game's first, then the player's own, then what he can still earn.</summary>
    public List<AccountEmojiConfig> EmojiConfigs
    {
        get
        {
            var owned = ServerEmojiConfigs.ToLookup(emoji => IsOwnedEmoji(emoji.emojiId));
            return [.. LocalEmojiConfigs, .. owned[true], .. owned[false]];
        }
    }

    public bool IsOwnedEmoji(int id) => VornaEmojisOwned.Value?.Contains(id) == true;
}

public sealed class VornaEmojiLogic : SingletonLogic<VornaEmojiLogic, VornaEmojiData>, IBaseHandler
{
    protected override void Init()
    {
        base.Init();
        LogicData.LocalEmojiConfigs = AssetLoader.LoadNative<List<PackagedEmoji>>("Txts/EmojiConfig")?
            .ConvertAll(static emoji => new AccountEmojiConfig
            {
                emojiId = emoji.id,
                gameMsg = emoji.gameMsg,
                privateMsg = emoji.privateMsg,
                spine = emoji.spine,
                playTime = emoji.playTime,
                isLocal = true,
            }) ?? [];
    }

    protected override VornaEmojiData ForNextPlayer(VornaEmojiData last) => new() { LocalEmojiConfigs = last.LocalEmojiConfigs };

    public bool IsOwnedEmoji(int id) => LogicData.IsOwnedEmoji(id);

    public void RequestAccoutEmojiList(bool isInGame)
    {
        if (LogicData.VornaEmojisOwned.NeedUpdate)
            HallNet.Inst.AskV2(MessageTypeV2.AccountEmojiList, new AccountEmojiListRequest { Idx = PlayerData.Inst.id, isInGame = isInGame });
    }

    [HallMessageBody(MessageTypeV2.AccountEmojiList, "own emojis")]
    void AccountEmojiListResp(AccountEmojiListResponse reply)
    {
        if (reply.Result == OperateResult.Success)
            LogicData.VornaEmojisOwned.Value = [.. reply.accountEmojiLists ?? []];
    }

    [HallMessageBody(MessageTypeV2.AccountEmojiConfig, "emojis")]
    void AccountEmojiConfigResp(AccountEmojiConfigResponse reply) => LogicData.ServerEmojiConfigs = [.. reply.accountEmojiConfigs.OrderBy(static emoji => emoji.Sequence)];

    /// <summary>By the text that it travels as; the first one for a text that this version does not know.</summary>
    public AccountEmojiConfig? GetLocalEmojiConfigByMsg(string? msg) =>
        LogicData.LocalEmojiConfigs.Find(emoji => emoji.gameMsg == msg || emoji.privateMsg == msg) ?? LogicData.LocalEmojiConfigs.FirstOrDefault();

    public AccountEmojiConfig? GetEmojiConfigById(int emojiId) =>
        LogicData.ServerEmojiConfigs.Find(emoji => emoji.emojiId == emojiId) ?? LogicData.LocalEmojiConfigs.Find(emoji => emoji.emojiId == emojiId);

    /// <param name="gameMsg">The text that it travels as at a table.</param>
    /// <param name="privateMsg">The text that it travels as in a private chat.</param>
    /// <param name="spine">The name of its animation.</param>
    sealed record PackagedEmoji(int id, string gameMsg, string privateMsg, string spine, float playTime);
}
