using Vorna;
using Vorna.Engine;

namespace Game.Hall.PlayerInfo;

/// <summary>How close a friend is to the player.</summary>
public sealed class PlayerRelationInfoModule : Component
{
    [Bind] readonly Text relation = null!;

    int _playerId;

    static GameHall.PlayerShowInfo? FriendOf(int id) => GameData.Inst.friendList.friendHash.GetValueOrDefault(id);

    protected override void OnCreated() => GetComponent<Button>()!.onClick.Add(() =>
    {
        if (FriendOf(_playerId) is { } friend)
            UIManager.Inst.ShowUIForms(UIDataMgr.UIFriendRelation, friend);
    });

    protected override void OnEnabled() => Hear(EventManager.Inst.RelationLvChange, OnChange);

    void OnChange(int player)
    {
        if (player == _playerId)
            Load(player);
    }

    public void Load(int playerId)
    {
        _playerId = playerId;
        var friend = FriendOf(playerId);
        relation.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("profile_closeness"), friend?.intimacyLevel ?? 0, friend?.intimacyExp ?? 0);
    }
}
