using System.Globalization;
using Vorna;
using Vorna.Engine;
using Xclient;

namespace ChatRoom;

/// <summary>How a bingo is played, for whoever opens it.</summary>
public sealed class BingoSettingsPage : BaseBehaviour
{
    [Bind] readonly TabGroup car_select = null!;
    [Bind] readonly TabGroup participation_user = null!;
    [Bind] readonly TabGroup card_number = null!;
    [Bind] readonly TabGroup bingos_mode = null!;
    [Bind] readonly TabGroup rate = null!;
    [Bind] readonly Button btn_add_player = null!;
    [Bind] readonly Button btn_reduce_player = null!;
    [Bind] readonly Button btn_add_bingos_number = null!;
    [Bind] readonly Button btn_reduce_bingos_number = null!;
    [Bind] readonly Button btn_sign_up_start = null!;
    [Bind] readonly InputField InputField_max_players = null!;
    [Bind] readonly InputField InputField_bingos_number = null!;
    [Bind] readonly Node bingos_number = null!;

    bool isBingosNumberModified;

    static BingoSetting Setting => RoomBingoLogic.Inst.LogicData.setting;

    protected override void OnCreated()
    {
        Follow(car_select, static index => Setting.carNumber = index + 1);
        Follow(participation_user, static index => Setting.participationUser = index);
        Follow(card_number, static index => Setting.carContentMode = index == 0);
        Follow(rate, static index => Setting.rate = (BingoGameRate)index);
        Follow(bingos_mode, index =>
        {
            Setting.systemBingos = index == 0;
            if (index != 0 && !isBingosNumberModified)
                Setting.SetBingosNumber(Setting.GetDefaultBingosNumber());
        });
        Bind(btn_add_player, () => SetPlayers(Setting.playerNumber + 1));
        Bind(btn_reduce_player, () => SetPlayers(Setting.playerNumber - 1));
        Bind(btn_add_bingos_number, () => SetBingos(Setting.bingosNumber + 1));
        Bind(btn_reduce_bingos_number, () => SetBingos(Setting.bingosNumber - 1));
        InputField_max_players.onEndEdit.Add(text => SetPlayers(NumberIn(text) ?? Setting.playerNumber));
        InputField_bingos_number.onEndEdit.Add(text => SetBingos(NumberIn(text) ?? Setting.bingosNumber));
        Bind(btn_sign_up_start, RoomBingoLogic.Inst.SetSetting);
    }

    void Follow(TabGroup tabs, Action<int> choose) => tabs.OnValueChanged.Add(change =>
    {
        choose(change.Tab.index);
        ShowNumbers();
    });

    static int? NumberIn(string text) => int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number : null;

    protected override void OnEnabled() => After(0, Show);

    void Show()
    {
        var setting = Setting;
        // Choosing one tab keeps what the others say.
        var (cards, users, numbers, bingos, speed) = (setting.carNumber - 1, setting.participationUser, setting.carContentMode ? 0 : 1, setting.systemBingos ? 0 : 1, (int)setting.rate);
        isBingosNumberModified = true;
        (car_select.index, participation_user.index, card_number.index, bingos_mode.index, rate.index) = (cards, users, numbers, bingos, speed);
        isBingosNumberModified = false;
        ShowNumbers();
    }

    void SetPlayers(int number)
    {
        Setting.SetPlayerNumber(number);
        ShowNumbers();
    }

    void SetBingos(int number)
    {
        var before = Setting.bingosNumber;
        Setting.SetBingosNumber(number);
        isBingosNumberModified |= Setting.bingosNumber != before;
        ShowNumbers();
    }

    void ShowNumbers()
    {
        Setting.SetBingosNumber(Setting.bingosNumber);
        InputField_max_players.SetWithoutEvent(Setting.playerNumber.ToString(CultureInfo.InvariantCulture));
        InputField_bingos_number.SetWithoutEvent(Setting.bingosNumber.ToString(CultureInfo.InvariantCulture));
        bingos_number.SetActive(!Setting.systemBingos);
    }
}
