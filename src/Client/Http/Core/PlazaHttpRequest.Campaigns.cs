using Vorna.Promise;
using VornaSwagger;

namespace Vorna;

// Helpers for bingo, and the campaign for new players.
public sealed partial class PlazaHttpRequest
{
    public static void SendMiniGameConfig() => VornaSwaggerApi.MiniGameConfig()
        .Then(static props => UIDataMgr.UIBingoMatchWait.Tell(BingoMatchWaitOp.GETPROPCONFIG, props));

    /// <summary>Draws a helper for coins. When it fails, the window can be tapped again.</summary>
    public static void RequestBingoDraw(int degree) => VornaSwaggerApi.MiniGameDraw(new MiniGameDrawParamModel { degree = degree })
        .Then(static prop =>
        {
            HallNet.Inst.SendFlushCurrency();
            UIDataMgr.UIBingoMatchWait.Tell(BingoMatchWaitOp.BUYPROP, prop);
        })
        .Catch(static _ => UIDataMgr.UIBingoMatchWait.Tell(BingoMatchWaitOp.CANCLICK, true));

    public static void GetBingoGameRewardConfig() => VornaSwaggerApi.GetBingoGameRewardConfig().Then(static rewards =>
    {
        if (rewards != null)
            EventManager.Inst.BingoGameRewardConfig.Invoke(rewards);
    });

    public static void AccountAcquisitionInfo() => VornaSwaggerApi.AccountAcquisitionInfo(new() { version = GameConfigs.InsideVersion })
        .Then(static info => EventManager.Inst.OnAccountAcquisitionInfo.Invoke(info))
        .Catch(static error =>
        {
            EventManager.Inst.OnAccountAcquisitionInfo.Invoke(null);
            TellNoNet(error);
        });

    public static Promise<bool, Exception> InviteCodeCommit(int id, string code) => VornaSwaggerApi.InviteCodeCommit(new()
    {
        configId = id,
        inviteCode = code,
        boxId = GameData.Inst.m_deviceId,
        shuzilmId = GameData.Inst.ShuzilmDeviceId,
        shuzilmOAID = GameData.Inst.ShuzilmOAID,
    }).Then(static _ => EventManager.Inst.InviteCodeCommit.Invoke(true)).Catch(static error =>
    {
        EventManager.Inst.InviteCodeCommit.Invoke(false);
        TellNoNet(error);
    });

    public static Promise<List<TreasureInfoModel>?, Exception> AcquisitionReceiveReward(int id, int receiveNum, int nodeNum, int type) =>
        VornaSwaggerApi.AcquisitionReceiveReward(new() { configId = id, type = type, nodeNum = nodeNum, receiveNum = receiveNum })
            .Then(static rewards => EventManager.Inst.AcquisitionReceiveReward.Invoke(rewards ?? []))
            .Catch(static error =>
            {
                EventManager.Inst.AcquisitionReceiveReward.Invoke([]);
                TellNoNet(error);
            });
}
