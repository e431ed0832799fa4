using Vorna;
using VornaSwagger;

namespace Game.Hall;

/// <summary>Tells of a newer version, once for each version and player.</summary>
public sealed class VersionUpdate
{
    VersionUpdateModel? _data;

    /// <summary>The hall was shown before the server had told of its version.</summary>
    bool isCheck;

    public void Init()
    {
        UnInit();
        EventManager.Inst.VersionUpdateInfoTip += VersionUpdateInfo;
    }

    public void UnInit()
    {
        EventManager.Inst.VersionUpdateInfoTip -= VersionUpdateInfo;
        _data = null;
    }

    public string GetPopUpUrl() => _data?.popUrl ?? "";

    void VersionUpdateInfo(VersionUpdateModel? model)
    {
        if (model == null)
            return;
        _data = model;
        if (!isCheck)
            return;
        isCheck = false;
        CheckVersionUpdateTip();
    }

    public void CheckVersionUpdateTip()
    {
        if (_data == null)
        {
            isCheck = true;
            return;
        }
        var key = $"show_version_update_tip_{_data.version}_{PlayerData.Inst.id}";
        if (_data.isNew || PlayerPrefs.HasKey(key) || string.IsNullOrEmpty(_data.popUrl))
            return;
        UIManager.Inst.AddLoginPopList(UIDataMgr.UIH5InfoPopUp.With(new H5PopInfo
        {
            RuleType = H5RuleType.VersionUpdateTip,
            title = TextFormat.Fill(LocalizationManager.GetLocalizationData("ids_ui_version_title"), _data.versionStr),
            okTxt = LocalizationManager.GetLocalizationData("ids_ui_update"),
            okAction = OnJump,
            closeAction = static () => EventManager.Inst.ShowVersionUpdateBubble.Invoke(true),
        }), PopIndex.PopLastEvent, () => PlayerPrefs.SetInt(key, 1));
    }

    static void OnJump()
    {
        HallManager.Inst.RecordNoticeVersion();
        OSUtils.GotoStore();
    }
}
