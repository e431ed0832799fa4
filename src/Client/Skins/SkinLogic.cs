using Common;
using GameHall;

namespace Vorna;

/// <summary>The skins that the player wears, one of each kind, and what he can do with his skins and frames.</summary>
public sealed class SkinLogic : SingletonTemplate<SkinLogic>
{
    const int HeadFrames = 1;

    readonly Dictionary<SkinType, int> WearedSkinHash = [];

    readonly HashSet<(int Thing, long Time)> ended = [];

    public IReadOnlyDictionary<SkinType, int> Weared => WearedSkinHash;

    /// <summary>0 for none.</summary>
    public int GetWearedSkinId(SkinType skinType) => WearedSkinHash.GetValueOrDefault(skinType);

    public bool IsSkinWeared(SkinType skinType, int skinId) => WearedSkinHash.TryGetValue(skinType, out var worn) && worn == skinId;

    public void SetWeared(SkinType skinType, int skinId)
    {
        WearedSkinHash[skinType] = skinId;
        if (PlayerData.Inst.m_playershowInfo is { } player)
            Show(player.useSkinProto ??= new UseSkinProto(), skinType, skinId);
    }

    public void ClearWeared() => WearedSkinHash.Clear();

    /// <summary>Takes over what the server says; kinds that it doesn't name stay as they are.</summary>
    public void SetWeareds(IEnumerable<WearInfo> worn)
    {
        foreach (var info in worn)
            SetWeared(info.skinType, info.skinId);
        ThemeManager.Inst.PreloadInUse();
    }

    /// <summary>As others see the player.</summary>
    static void Show(UseSkinProto shown, SkinType type, int skin)
    {
        switch (type)
        {
            case SkinType.Dice: shown.diceSkinId = skin; break;
            case SkinType.Token: shown.chessSkinId = skin; break;
            case SkinType.Bubble: shown.talkSkinId = skin; break;
            case SkinType.EntryAnimation: shown.entryAnimation = skin; break;
            case SkinType.ChessBornAnimation: shown.chessBornAnimation = skin; break;
            case SkinType.ChessFightAnimation: shown.chessFightAnimation = skin; break;
            case SkinType.ChessEndAnimation: shown.chessEndAnimation = skin; break;
            case SkinType.ColorfulNickname: shown.colorfulNickname = skin; break;
            case SkinType.Cover: shown.Cover = skin; break;
            case SkinType.Decoration: shown.Decoration = skin; break;
            case SkinType.PlayerInfoTheme: shown.playerInfoTheme = skin; break;
        }
    }

    // Requests

    /// <summary>Asks for the player's skins, after what skins there are.</summary>
    public void SendSkinRequest() => ThemeManager.Inst.RequestSkinModel(static () => Ask(SkinOp.SList));

    /// <summary>The time of a skin is over. Whoever shows it may say so again with each new list, but it is asked for once.</summary>
    public void AskAfterEnd(SkinItem skin)
    {
        if (ended.Add((skin.skinId, skin.expireTime)))
            SendSkinRequest();
    }

    /// <summary>The time of a frame is over, and its list is asked for once, as with a skin.</summary>
    public void AskAfterEnd(OrnamentsFace frame)
    {
        if (ended.Add((frame.Id, frame.FExpiresTime)))
            SendOrnamentsRequest(FrameOp.Fetch_All, 0);
    }

    /// <summary>Asks for the player's skins and frames, when both can have changed.</summary>
    public void RequestThings()
    {
        SendSkinRequest();
        SendOrnamentsRequest(FrameOp.Fetch_All, 0);
    }

    /// <summary>Buys the parts that are missing.</summary>
    public void RequestBuySkin(SkinItem skin)
    {
        Send(SkinOp.SBuy, skin.skinType, skin.skinId, skin.LackFragments);
        if (skin.HasFirstPayDisccount)
            PrivilegeLogic.Inst.Use(UserPrivilegeType.FirstSkinPayDisscount);
    }

    public void RequestUnlockSkin(int skinId) => Send(SkinOp.SUnlock, skinId: skinId);

    public void RequestUseSkin(SkinType skinType, int skinId) => Send(SkinOp.SUse, skinType, skinId);

    public void RequestTakeOffSkin(SkinType skinType, int skinId) => Send(SkinOp.STakeOff, skinType, skinId);

    public void RequestWearedSkin() => Ask(SkinOp.SWearedIdListNew);

    static void Ask(SkinOp op) => HallNet.Inst.Ask(Command.Skin, new SkinRequest { Op = (int)op, Idx = PlayerData.Inst.id });

    static void Send(SkinOp op, SkinType skinType = SkinType.Dice, int skinId = 0, int skinNum = 0) => HallNet.Inst.SendMsg(Command.Skin, new SkinRequest
    {
        Op = (int)op,
        Idx = PlayerData.Inst.id,
        skinId = skinId,
        skinNum = skinNum,
        skinType = skinType,
    });

    /// <summary>Asks the hall about head frames: to list, wear, take off or buy them.</summary>
    public void SendOrnamentsRequest(FrameOp op, int id, Action<OrnamentsResponse>? success = null)
    {
        if (op == FrameOp.Wear && id == PlayerData.Inst.faceId)
            return;
        HallNet.Inst.SendMsg(Command.OrnamentsSet, new OrnamentsRequest { Op = (int)op, Type = HeadFrames, Id = id }, (OrnamentsResponse? answer) =>
        {
            if (answer != null)
                success?.Invoke(answer);
        });
    }
}
