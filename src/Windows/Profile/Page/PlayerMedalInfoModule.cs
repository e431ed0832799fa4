using GameHall;
using Vorna;
using Vorna.Engine;

namespace Game.Hall.PlayerInfo;

/// <summary>The three medals that a player wears, and the way to all of them.</summary>
public sealed class PlayerMedalInfoModule : Component
{
    const float BubbleTime = 5;

    [Bind] readonly Button btnViewMore = null!;
    [Bind] readonly Node goMedals = null!;
    [Bind] readonly Node goEmptyTip = null!;
    [Bind] readonly Node news = null!;
    [Bind] readonly Text all = null!;
    [Bind] readonly Node goNewActivityMedal = null!;

    MedalShowItem[] medals = [];
    int _playerId;
    bool _fromMedalRank, isAsked;

    bool IsMe => _playerId == PlayerData.Inst.id;

    protected override void OnCreated()
    {
        medals = [.. goMedals.GetComponentsInChildren<MedalShowItem>(true)];
        btnViewMore.onClick.Add(OnToViewMoreMedals);
        foreach (var medal in medals)
            medal.onClick.Add(OnToViewMoreMedals);
    }

    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.OnResWearedList, OnResMedalShowList);
        Hear(EventManager.Inst.OnResMedalConfigs, OnCatalogue);
        Hear(EventManager.Inst.OnResMedalList, OnList);
    }

    protected override void OnDisabled()
    {
        goNewActivityMedal.SetActive(false);
        isAsked = false;
    }

    public void Load(int playerId, bool fromMedalRank)
    {
        var isNew = !isAsked || playerId != _playerId;
        (_playerId, _fromMedalRank, isAsked) = (playerId, fromMedalRank, true);
        news.SetActive(IsMe);
        ShowKnown();
        if (!isNew)
            return;
        all.Key = "profile_all";
        MedalLogic.Inst.SendMedalConfigRequestIfNotExist();
        MedalLogic.Inst.RequestMedalList(playerId);
    }

    void OnList(MedalListResponse reply)
    {
        if (reply.Idx != _playerId)
            return;
        all.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("profile_all_of"), reply.medalCurrentValues.Count(static medal => medal.medalLevel > 0));
        if (IsMe)
            SetNewActivityMedalBubble();
    }

    /// <summary>Tells once of each medal that can be won only now.</summary>
    void SetNewActivityMedalBubble()
    {
        if (!MedalRules.TellOfEvents())
            return;
        goNewActivityMedal.SetActive(true);
        RoutineManager.WaitForSeconds(BubbleTime, () => goNewActivityMedal.SetActive(false), this);
    }

    /// <summary>Only the catalogue knows what a medal looks like.</summary>
    void OnCatalogue(MedalConfigResponse reply) => ShowKnown();

    void ShowKnown() => Show(MedalLogic.Inst.LogicData.PlayerWearedDic.GetValueOrDefault(_playerId));

    void OnResMedalShowList(WearedMedals? list, int playerId)
    {
        if (playerId == _playerId)
            Show(list);
    }

    void Show(WearedMedals? list)
    {
        var wearsNone = list is not { Count: > 0 };
        goEmptyTip.SetActive(list is { Count: 0 } && !IsMe);
        goMedals.SetActive(!wearsNone || IsMe);
        for (var i = 0; i < medals.Length; i++)
            medals[i].Load(IsMe, list?.Find(medal => medal.Site == i + 1));
    }

    void OnToViewMoreMedals() => UIManager.Inst.ShowUIMedal(_playerId, !IsMe && _fromMedalRank);
}

/// <summary>A place for a medal that is worn. Who has it empty himself is asked to fill it.</summary>
public sealed class MedalShowItem : Button
{
    [Bind] readonly Node goAdd = null!;
    [Bind] readonly MedalPicture imgMedal = null!;

    public void Load(bool isMe, WearedMedalInfo? info)
    {
        Node.SetActive(info != null || isMe);
        goAdd.SetActive(info == null);
        imgMedal.Node.SetActive(info != null);
        if (info != null)
            imgMedal.Show(info.imageUrl);
    }
}
