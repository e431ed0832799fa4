using GameHall;
using Vorna;

namespace Net.Message.Handle.Hall;

public sealed class MedalHandler : IBaseHandler
{
    [HallMessageBody(Command.MedalConfig, "medals there are")]
    void OnMedalConfig(MedalConfigResponse reply)
    {
        MedalLogic.Inst.OnResMedalConfigList(reply);
        EventManager.Inst.OnResMedalConfigs.Invoke(reply);
    }

    [HallMessageBody(Command.MedalList, "medals of a player")]
    void OnMedalList(MedalListResponse reply)
    {
        MedalLogic.Inst.OnResMedalList(reply);
        EventManager.Inst.OnResMedalList.Invoke(reply);
    }

    [HallMessageBody(Command.WearedMedal, "medals that a player wears")]
    void OnWearedMedal(WearedMedalResponse reply) => MedalLogic.Inst.OnResWearedMedal(reply);

    [HallMessageBody(Command.PlayMedalAnimation, "medals that the player has seen")]
    void OnPlayMedalAnimation(PlayMedalAnimationResponse reply) => MedalLogic.Inst.OnMedalAnimationPlay(reply);

    [HallMessageBody(Command.MedalRank, "ranking by medals")]
    void OnMedalRank(MedalRankResponse reply) => MedalLogic.Inst.OnMedalRankingRes(reply);

    [HallMessageBody(Command.MedalReddot, "new medal")]
    void OnMedalReddot(MedalReddotResponse reply) => MedalLogic.Inst.OnMedalReddotRes(reply);
}
