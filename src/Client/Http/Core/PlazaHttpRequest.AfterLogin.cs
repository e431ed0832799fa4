using VornaSwagger;

namespace Vorna;

// What the hall asks for once the player is in.
public sealed partial class PlazaHttpRequest
{
    /// <summary>The VIP level for which skins and friends were last asked.</summary>
    int levelOfRights;

    // Who comes back through a message is asked why he was away

    public void UserLostPushModel() => VornaSwaggerApi.UserLostPushModel(new UserLostPushParamModel { recordId = FirebaseUtils.PushId })
        .Then(static offer =>
        {
            FirebaseUtils.ForceDisplay = false;
            if (offer != null)
                UIManager.Inst.AddLoginPopList(UIDataMgr.UILeaveReson.With(offer), PopIndex.LoginInOther);
        })
        .Catch(static error =>
        {
            FirebaseUtils.ForceDisplay = false;
            TellNoNet(error);
        });

    public void UserLostPushCommit()
    {
        var chosen = HallManager.m_inst.currenDeletAccResonIds;
        if (chosen.Count == 0)
            return;
        VornaSwaggerApi.UserLostCommit(new UserLostCommitParamModel
        {
            recordId = FirebaseUtils.PushId,
            reasonModels = [.. chosen.Select(static reason => new UserLostReasonModel
            {
                reasonId = reason.id,
                content = reason.showInput ? HallManager.m_inst.currenDeletAccResonTxt : null,
            })],
        }).Then(static rewards =>
        {
            if (rewards != null)
                EventManager.Inst.AcquisitionReceiveReward.Invoke(rewards);
        }).Catch(TellNoNet);
    }

    /// <summary>The first chest of a player is one of its own.</summary>
    public void RequestGetNewAccountSkinChestInfo() => VornaSwaggerApi.GetNewAccountSkinChestInfo().Then(static model => PlayerData.Inst.newAccountSkinChestModel = model);

    public void SendStoreAccountVipInfo() => VornaSwaggerApi.AccountVipInfo().Then(static reply =>
    {
        var vip = SkinScribeVIPModel.Inst.vipInfo;
        vip.ParseData(NodeOf(reply));
        // His own card shows it too.
        if (PlayerData.Inst.m_playershowInfo is { } own)
            own.Viplevel = own.vipLevel2 = vip.vipId.Value;
        EventManager.Inst.UpdateAccountVIPInfo.Invoke();
        if (vip.vipId.Value != Inst.levelOfRights)
            Inst.TakeRightsOfLevel();
    });

    /// <summary>Skins, frames and the number of friends depend on the VIP and the royal level.</summary>
    public void TakeRightsOfLevel()
    {
        levelOfRights = SkinScribeVIPModel.Inst.vipInfo.vipId.Value;
        HallNet.Inst.SendFriendList(true);
        SkinLogic.Inst.RequestThings();
    }

    /// <summary>The gifts that come with each month.</summary>
    /// <param name="answered">However it went.</param>
    public void SendAccountVipReceiveReward(Action answered) =>
        VornaSwaggerApi.AccountVipReceiveReward(new VipRewardReceivedParamModel { vipId = SkinScribeVIPModel.Inst.vipInfo.vipId.Value }).Then(rewards =>
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIGetObject, new UIGetObjectData
            {
                items = UIGetObjectData.ItemsOf(rewards ?? []),
                btnNameOK = "result_collect",
                FlushCurrency = true,
                ButtonOK = static () => EventManager.Inst.ShowFeedback.Invoke(GameHallV2.GoogleCommentType.VipAfterReceiveReward),
            });
            SendStoreAccountVipInfo();
        }).Catch(error =>
        {
            SendStoreAccountVipInfo();
            if (!int.TryParse(error.Message, out _))
                UIManager.Inst.ToastByID("ids_toast_receive_fail");
        }).Finally(answered);

    /// <summary>Whether the subscription goes on by itself after this month.</summary>
    public void SetVipRenewal(bool renews) =>
        VornaSwaggerApi.VipRenewal(new VipRenewalParamModel { isRenewing = renews }).Then(_ => SendStoreAccountVipInfo());
}
