using System.Text.Json;
using Vorna;
using Vorna.Engine;

namespace SlotMachine;

/// <summary>Explains the machine to whoever comes for the first time, piece by piece, and what it pays back.</summary>
public sealed class UISlotMachineGuide : PopupUIBase
{
    const float Fade = 0.6f, Apart = 0.15f;

    [Bind("Panel/pieces")] readonly Node pieces = null!;
    [Bind("Panel/btnClose")] readonly Button btnClose = null!;
    [Bind("Panel/pieces/three/balloons")] readonly Text balloons = null!;
    [Bind("Panel/pieces/back")] readonly Text back = null!;

    static readonly JsonDocumentOptions format = new() { CommentHandling = JsonCommentHandling.Skip };

    bool _canClose;

    protected override void InitComponent() => Bind(btnClose, OnClickMask);

    protected override void UpdateInfo()
    {
        using var odds = JsonDocument.Parse(AssetLoader.LoadText("Txts/slotOdds"), format);
        balloons.Content = Fill("slots_guide_3", "scatter");
        back.Content = Fill("slots_back", "back", "backHigh");
        _canClose = false;
        foreach (var (place, piece) in pieces.Children.Index())
        {
            var group = piece.GetOrAddComponent<AlphaGroup>();
            piece.KillTweens();
            group.Alpha = 0;
            Tweens.Value(0, 1, Fade, alpha => group.Alpha = alpha).With(Eases.OutQuad).After(place * Apart).On(piece);
        }
        After((pieces.Children.Count - 1) * Apart, () => _canClose = true);

        string Fill(string key, params string[] numbers) =>
            TextFormat.Fill(LocalizationManager.GetLocalizationData(key), [.. numbers.Select(name => (object)odds.RootElement.GetProperty(name).GetInt32())]);
    }

    void OnClickMask()
    {
        if (_canClose)
            DestroyUIForm();
    }

    protected override void OnCloseBtnDown() => OnClickMask();

    protected override void BeforeClose()
    {
        base.BeforeClose();
        TutorialController.Inst.FinishTutorialDirectly(TutorialEnum.SlotMachine);
    }
}
