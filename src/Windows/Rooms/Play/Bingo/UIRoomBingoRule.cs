using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>How bingo is played in a room.</summary>
public sealed class UIRoomBingoRule : PopupUIBase
{
    [Bind("Panel/rules")] readonly Text rules = null!;

    protected override void UpdateInfo() => rules.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("room_bingo_rules"), RoomBingoTimes.SignUp, RoomBingoTimes.Penalty);
}
