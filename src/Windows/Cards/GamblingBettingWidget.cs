using MiniBetGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>One of the chips from which the player picks what he stakes.</summary>
public sealed class GamblingBettingWidget : Component
{
    [Bind] readonly Image image = null!;
    [Bind] readonly Text txtNum = null!;
    [Bind] readonly Node light = null!;
    [Bind] readonly Node nodeFree = null!;
    [Bind("nodeFree/text")] readonly Text txtFreeNum = null!;

    public Button btn => GetComponent<Button>()!;

    public void UpdateInfo(long betNum, bool interactable, FreeMoney? freeBet)
    {
        image.Sprite = Pictures.Load(ChipMoveJobManager.PictureOf(betNum));
        txtNum.Content = betNum >= 1000 ? $"{betNum / 1000}K" : $"{betNum}";
        txtNum.FontSize = txtNum.Content.Length > 3 ? 39 : 49;
        btn.Interactable = interactable;
        image.Alpha = interactable ? 1 : 0.5f;
        nodeFree.SetActive(freeBet is { Count: > 0 } && freeBet.Money == betNum);
        txtFreeNum.Content = $"x{freeBet?.Count}";
    }

    public void ShowChosen(bool isChosen) => light.SetActive(isChosen);
}
