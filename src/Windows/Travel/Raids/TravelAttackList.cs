using Common;
using TravelFunGame;
using Vorna.Engine;

namespace Vorna;

public enum AttackTab
{
    None = 0,
    Friend = 1,
    Revenge = 2,
}

/// <summary>Lets the player throw his bomb at somebody whom he knows: a friend, or one who owes him something.</summary>
public sealed class TravelAttackList : BaseBehaviour
{
    [Bind] readonly Node box = null!;
    [Bind] readonly List attackListLoop = null!;
    [Bind] readonly Text txtHeader = null!;
    [Bind] readonly Button btnExit = null!;
    [Bind] readonly Node goNoRevenge = null!;
    [Bind] readonly Node goNoFriend = null!;

    AttackTab attackTab;
    List<TravelSimpleAccountInfo>? _playerList;

    public bool IsOpen => WindowMotion.IsShown(Node);

    static TravelController? Controller => UITravel.Current?.Controller;

    /// <summary>Who was drawn by lot leads the list, as soon as the player aims at somebody else.</summary>
    static TravelSimpleAccountInfo? Drawn => Controller is { } rules && rules.GetCurrentBombType() != BombType.Random ? rules.GetRandomPlayer() : null;

    protected override void OnCreated()
    {
        Bind(btnExit, CloseAttackList);
        attackListLoop.Rows(() => _playerList, static player => player.simpleAccountInfo.Id, (AttackItem row, TravelSimpleAccountInfo player) =>
        {
            var isDrawn = player == Drawn;
            row.UpdateItem(player, attackTab, isDrawn, target => Attack(target, isDrawn));
        });
    }

    protected override void OnEnabled()
    {
        Hear<RevengeListResponse>(MessageTypeV2.RevengeListCmd, reply =>
        {
            if (attackTab == AttackTab.Revenge && SetRes(reply.travelSimpleAccountInfoes))
                TravelSellingPoints.ExpoRevengeList();
        });
        Hear<AttackFriendListResponse>(MessageTypeV2.AttackFriendListCmd, reply =>
        {
            if (attackTab == AttackTab.Friend && SetRes(reply.travelSimpleAccountInfoes))
                TravelSellingPoints.ExpoFriendList();
        });
    }

    public void OpenAttackList(AttackTab tab)
    {
        attackTab = tab;
        WindowMotion.Show(Node, true, box);
        txtHeader.Content = LocalizationManager.GetLocalizationData(tab == AttackTab.Friend ? "friend" : "travel_attack_revenge");
        _playerList = null;
        attackListLoop.Refresh();
        if (tab == AttackTab.Friend)
            VornaTravelLogic.Inst.RequestAttackFriendList();
        else if (tab == AttackTab.Revenge)
            VornaTravelLogic.Inst.RequestRevengeList();
    }

    public void CloseAttackList() => WindowMotion.Show(Node, false);

    bool SetRes(List<TravelSimpleAccountInfo> players)
    {
        if (!VornaTravelLogic.Inst.IsInTravel || Controller is not { } rules)
            return false;
        var (target, drawn) = (rules.GetTargetPlayer()?.simpleAccountInfo?.Id, Drawn);
        // Whoever is aimed at already is left out, unless he is the only one: the list would say that there is nobody.
        var others = players.FindAll(player => player.simpleAccountInfo is { } who && who.Id != target && who.Id != drawn?.simpleAccountInfo?.Id);
        _playerList = [.. (others.Count > 0 || drawn != null ? others : players.FindAll(static player => player.simpleAccountInfo != null))
            .OrderByDescending(static player => player.carStar).ThenBy(static player => player.simpleAccountInfo.Id)];
        if (drawn != null)
            _playerList.Insert(0, drawn);
        goNoRevenge.SetActive(attackTab == AttackTab.Revenge);
        goNoFriend.SetActive(attackTab == AttackTab.Friend);
        attackListLoop.Node.SetActive(_playerList.Count > 0);
        attackListLoop.Refresh(fromTop: true);
        return true;
    }

    void Attack(TravelSimpleAccountInfo player, bool isDrawn)
    {
        if (player.isNewPlayer)
        {
            UIManager.Inst.MakeToast(LocalizationManager.GetLocalizationData("travel_newbie_protect"));
            return;
        }
        CloseAttackList();
        var kind = isDrawn ? BombType.Random : attackTab switch { AttackTab.Revenge => BombType.Revenge, AttackTab.Friend => BombType.Friend, _ => BombType.Random };
        Controller?.SwitchBoomPlayer(kind, player);
        if (kind == BombType.Friend)
            TravelSellingPoints.ClickFriendAttack();
        else if (!isDrawn)
            TravelSellingPoints.ClickRevengeAttack();
    }
}
