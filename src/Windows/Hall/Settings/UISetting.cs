using Vorna.Engine;

namespace Vorna;

/// <summary>The settings page, and the way out of the account.</summary>
public sealed class UISetting : PopupUIBase
{
    [Bind("Feedback/button")] readonly Button feedback = null!;
    [Bind("RateUs/button")] readonly Button rateUs = null!;
    [Bind("Share/button")] readonly Button share = null!;
    [Bind("Mail/button")] readonly Button mail = null!;
    [Bind("Sound")] readonly Button soundRow = null!;
    [Bind("Sound/switch")] readonly Toggle sound = null!;
    [Bind("Music")] readonly Button musicRow = null!;
    [Bind("Music/switch")] readonly Toggle music = null!;
    [Bind("ChooseLang")] readonly Button chooseLang = null!;
    [Bind("ChooseLang/value")] readonly Text language = null!;
    [Bind("Broadcast")] readonly Button broadcast = null!;
    [Bind("ShowActiveRoom")] readonly Button showActiveRoom = null!;
    [Bind("Link")] readonly Button link = null!;
    [Bind("NetworkTest")] readonly Button networkTest = null!;
    [Bind("DeletAccount")] readonly Button deletAccount = null!;
    [Bind("LogOut")] readonly Button logOut = null!;
    [Bind("FollowUs")] readonly Button followUs = null!;
    [Bind("Terms")] readonly Button terms = null!;
    [Bind("Policy")] readonly Button policy = null!;
    [Bind("VersionText")] readonly Text version = null!;

    protected override void InitComponent()
    {
        version.Content = GameData.Inst.GetShowVersion();
        Bind(sound, static on => MusicManager.Inst.SoundSwitch = on);
        Bind(music, static on => MusicManager.Inst.MusicSwitch = on);
        Bind(soundRow, () => sound.IsOn = !sound.IsOn);
        Bind(musicRow, () => music.IsOn = !music.IsOn);
        Bind(logOut, OnLogOutDown);

        Lead(chooseLang, UIDataMgr.UILanguage);
        Lead(feedback, UIDataMgr.UIFaq);
        Lead(mail, UIDataMgr.UIMail);
        Lead(link, UIDataMgr.UILinkAcc);
        Lead(networkTest, UIDataMgr.UINetworkTest, false);
        Lead(deletAccount, UIDataMgr.UIDeletAccountAgree);
        Lead(terms, UIDataMgr.UIAgreement, AgreementType.Terms);
        Lead(policy, UIDataMgr.UIAgreement, AgreementType.Policy);
        foreach (var coming in (Button[])[rateUs, share, broadcast, showActiveRoom, followUs])
            Bind(coming, UIManager.Inst.NotOpenYet);
    }

    static void Lead(Button button, UIData window, object? arg = null) => Bind(button, () => UIManager.Inst.ShowUIForms(window, arg));

    protected override void UpdateInfo()
    {
        sound.SetWithoutEvent(MusicManager.Inst.SoundSwitch);
        music.SetWithoutEvent(MusicManager.Inst.MusicSwitch);
        language.Key = LanguageManager.Inst.LanguageStrLower;
    }

    void OnLogOutDown()
    {
        PlayerPrefs.SetInt(PPDefine.int_guestLogin, 1);
        LoginHttpRequest.Inst.LoginOut();
    }

    protected override void OnCloseBtnDown() => DestroyUIForm();
}
