/*
 * Passes each change of a toggle on as a ChooseLabel event with the tag of its DynamicRowItem, and
 * recolours the words.
 */
using Game;
using Vorna.Engine;

namespace Vorna;

/// <summary>One thing that can be better, to be chosen.</summary>
public sealed class UILabelItem : Component
{
    [Bind("Text")] readonly Text clickTxt = null!;

    Toggle btn = null!;

    public bool Choosed => btn.IsOn;

    protected override void OnCreated()
    {
        btn = GetComponent<Toggle>()!;
        btn.onChanged.Add(chosen =>
        {
            ShowColour();
            EventManager.Inst.ChooseLabel.Invoke(GetComponent<DynamicRowItem>()!.Tag, chosen);
        });
    }

    protected override void OnEnabled()
    {
        // Switched off without the event, so listeners hear no choice; the colour must therefore
        // be set by hand.
        btn.SetWithoutEvent(false);
        ShowColour();
    }

    void ShowColour() => clickTxt.Color = StyleSheet.Colour(btn.IsOn ? "white" : "ink");
}
