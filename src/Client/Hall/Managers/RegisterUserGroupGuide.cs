using Common;
using GameHallV2;
using Vorna;

namespace Game.Hall;

/// <summary>New players are in one of two groups: the first is led to the daily tasks, the second to the super-star ranking; once a day.</summary>
public sealed class RegisterUserGroupGuide
{
    const NoviceGuideConcatenationGroup Tasks = (NoviceGuideConcatenationGroup)1, Supernova = (NoviceGuideConcatenationGroup)2;

    NoviceGuideConcatenationGroupResponse? _group;
    bool isCheck;
    bool openFunc;

    static bool WasShownToday => PlayerPrefsUtil.IsKeySameDay(PPDefine.SHOW_REGISTER_USER_GROUP_GUIDE, "_");

    public void Init()
    {
        UnInit();
        EventManager.Inst.OnUserGuideGroup += OnUserGuideGroup;
        EventManager.Inst.OnUserGuideGroupCanNotice += CheckOpenGuideResponse;
    }

    public void UnInit()
    {
        EventManager.Inst.OnUserGuideGroup -= OnUserGuideGroup;
        EventManager.Inst.OnUserGuideGroupCanNotice -= CheckOpenGuideResponse;
        _group = null;
    }

    bool IsOpen() => openFunc = DynamicConfigFSMgr.Inst.GetFunctionOpenType(FunctionOpenType.NoviceGuideConcatenationType);

    /// <summary>The server leads there only once, so it is asked when he can be invited.</summary>
    public void OpenTaskGuide()
    {
        if (!IsOpen() || OffersOfTheDay.LeavesInPeace)
            return;
        if (_group == null)
            isCheck = true;
        else
            AskFor(Tasks);
    }

    public void OpenSupernovaGuide()
    {
        if (IsOpen())
            AskFor(Supernova);
    }

    public bool IsShowSupernovaGuide() => _group == null || _group.Group != Supernova;

    void AskFor(NoviceGuideConcatenationGroup group)
    {
        if (_group?.Group == group && !WasShownToday)
            HallNet.Inst.SendMsgV2(MessageTypeV2.CanNoviceGuideConcatenationCmd, new CanNoviceGuideConcatenationRequest { Idx = PlayerData.Inst.id });
    }

    void OnUserGuideGroup(NoviceGuideConcatenationGroupResponse? response)
    {
        if (response == null)
            return;
        _group = response;
        if (!isCheck || response.Group != Tasks || !UIManager.Inst.ExistUI(UIDataMgr.UIMain) || GameHallData.currentMainType != MainType.BATTLE)
            return;
        OpenTaskGuide();
        isCheck = false;
    }

    void CheckOpenGuideResponse(CanNoviceGuideConcatenationResponse? response)
    {
        if (response == null || _group == null || response.Group != _group.Group || response.Result != OperateResult.Success)
            return;
        if (response.Group == Supernova)
            EventManager.Inst.OnUserGuideSupernovaRank.Invoke();
        else if (response.Group == Tasks)
            UIManager.Inst.AddLoginPopList(UIDataMgr.UIDailyTask, PopIndex.TaskGuide);
        PlayerPrefsUtil.SetKeyTime(PPDefine.SHOW_REGISTER_USER_GROUP_GUIDE, "_");
    }
}
