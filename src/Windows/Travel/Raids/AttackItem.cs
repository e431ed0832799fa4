using System.Globalization;
using Common;
using Vorna.Engine;

namespace Vorna;

/// <summary>Somebody at whom a bomb can be thrown. The button is grey for newcomers, as nobody may.</summary>
public sealed class AttackItem : BaseBehaviour
{
    [Bind] readonly HeadInfo head = null!;
    [Bind] readonly PlayerName txtName = null!;
    [Bind] readonly Text txtTravelCoin = null!;
    [Bind] readonly Image flag = null!;
    [Bind] readonly Node friendFlag = null!;
    [Bind] readonly Button btnAttack = null!;

    /// <summary>Lies under who was drawn by lot.</summary>
    [Bind] readonly Node drawn = null!;

    /// <summary>His button, and that of the others.</summary>
    [Bind] readonly Node random = null!;

    [Bind] readonly Node other = null!;

    [Bind] readonly string enabledStyle = "", greyStyle = "";

    TravelSimpleAccountInfo? _selectedPlayer;
    Action<TravelSimpleAccountInfo>? _attackAction;

    protected override void OnCreated() => Bind(btnAttack, () =>
    {
        if (_selectedPlayer != null)
            _attackAction?.Invoke(_selectedPlayer);
    });

    public void UpdateItem(TravelSimpleAccountInfo player, AttackTab tab, bool isRandomPlayer, Action<TravelSimpleAccountInfo> callback)
    {
        (_selectedPlayer, _attackAction) = (player, callback);
        drawn.SetActive(isRandomPlayer);
        random.SetActive(isRandomPlayer);
        other.SetActive(!isRandomPlayer);
        (isRandomPlayer ? random : other).Find<Text>("Text")?.Content =
            LocalizationManager.GetLocalizationData(isRandomPlayer || tab == AttackTab.Friend ? "travel_attack" : "travel_attack_revenge");
        var who = player.simpleAccountInfo;
        var shown = who.AsPlayer;
        head.Show(shown);
        txtName.Show(shown);
        player.ShowFlag(flag);
        friendFlag.SetActive(GameData.Inst.IsFriend(who.Id, false));
        txtTravelCoin.Content = player.carStar.ToString("#,0", CultureInfo.InvariantCulture);
        other.GetComponent<Image>()!.Style = player.isNewPlayer ? greyStyle : enabledStyle;
    }
}
