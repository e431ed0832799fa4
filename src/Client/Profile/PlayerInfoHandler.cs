using GameHallV2;
using Vorna;

namespace Net.Message.Handle.Hall;

/// <summary>Passes on what the hall knows about the player's rights and first steps.</summary>
public sealed class PlayerInfoHandler : IBaseHandler
{
    [HallMessageBody(MessageTypeV2.PlayerBanHall, "whether the player is muted")]
    void OnPlayerBanHallResponse(PlayerBanHallResponse reply) => EventManager.Inst.UserSilencedEvent.Invoke(reply);

    [HallMessageBody(MessageTypeV2.NoviceGuideConcatenationGroupCmd, "group of a new player")]
    void OnNoviceGuideConcatenationGroupResponse(NoviceGuideConcatenationGroupResponse reply) => EventManager.Inst.OnUserGuideGroup.Invoke(reply);

    [HallMessageBody(MessageTypeV2.CanNoviceGuideConcatenationCmd, "guide of a new player")]
    void OnCanNoviceGuideConcatenationResponse(CanNoviceGuideConcatenationResponse reply) => EventManager.Inst.OnUserGuideGroupCanNotice.Invoke(reply);
}
