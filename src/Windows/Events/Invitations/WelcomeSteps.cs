using GameHall;
using Vorna.Engine;
using Vorna.Promise;

namespace Vorna;

/// <summary>What a new player does for his welcome gift: he plays a game, and enters the code of a friend.</summary>
public sealed class WelcomeSteps : BaseBehaviour
{
    [Bind] readonly Node awards = null!;
    [Bind("game/ok")] readonly Node image_game_ok = null!;
    [Bind("game/go")] readonly Button btn_game_go = null!;
    [Bind("code/ok")] readonly Node image_code_ok = null!;
    [Bind("code/entry/inputField")] readonly InputField inputField = null!;
    [Bind("code/entry/check")] readonly Button btn_code_check = null!;

    Func<string, Promise<bool, Exception>>? check;
    Action? leave;
    bool areSeen;

    protected override void OnCreated()
    {
        Bind(btn_game_go, () =>
        {
            leave?.Invoke();
            JumpTool.Jump(ActionCondition.AGameTotalRound);
        });
        Bind(btn_code_check, () =>
        {
            if (inputField.Content.Trim() is { Length: > 0 } code)
                check?.Invoke(code).Finally(btn_code_check.AwaitAnswer());
            else
                UIManager.Inst.ToastByID("input_empty_code");
        });
        inputField.SubmitWith(btn_code_check);
    }

    /// <param name="check">Takes the code that he has written.</param>
    /// <param name="leave">Runs before he goes to a table.</param>
    public void Init(Func<string, Promise<bool, Exception>> check, Action leave) => (this.check, this.leave) = (check, leave);

    public void ShowPrizes<T>(IReadOnlyList<T> prizes, Action<RewardWidget, T> show) => awards.ShowRows(prizes, (card, prize) => show(card.GetComponent<RewardWidget>()!, prize));

    /// <param name="code">The one that holds; empty before.</param>
    public void ShowSteps(bool hasPlayed, bool hasCode, string code)
    {
        Show(image_game_ok, hasPlayed);
        Show(btn_game_go.Node, !hasPlayed);
        Show(image_code_ok, hasCode);
        Show(btn_code_check.Node, !hasCode);
        areSeen = true;
        inputField.Interactable = !hasCode;
        if (code.Length > 0)
            inputField.Content = code;
    }

    /// <summary>A step that is done before his eyes gets its tick, and its button goes.</summary>
    void Show(Node part, bool isThere)
    {
        if (areSeen)
            WindowMotion.Show(part, isThere, part);
        else
            part.SetActive(isThere);
    }
}
