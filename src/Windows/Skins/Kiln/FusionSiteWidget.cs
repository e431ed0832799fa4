using System.Numerics;
using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>A place before the kiln for one part.</summary>
public sealed class FusionSiteWidget : BaseBehaviour
{
    const float MeltTime = 0.7f;

    [Bind] readonly Node empty = null!;
    [Bind] readonly Image full = null!;
    [Bind("full/icon")] readonly Image icon = null!;
    [Bind("full/btnRemove")] readonly Node btnRemove = null!;

    Action? clickSiteAction, takeOffAction;
    bool isComposing;

    /// <summary>Null when nothing lies there.</summary>
    public SkinItem? skinItem { get; private set; }

    protected override void OnCreated() => Bind(GetComponent<Button>(), OnClickSite);

    public void Init(Action onClick, Action onTakenOff)
    {
        (clickSiteAction, takeOffAction) = (onClick, onTakenOff);
        SetState();
    }

    void SetState()
    {
        full.Node.KillTweens();
        (full.Node.AnchoredPosition, full.Node.Scale) = (Vector2.Zero, Vector2.One);
        empty.SetActive(skinItem == null);
        full.Node.SetActive(skinItem != null);
        btnRemove.SetActive(!isComposing);
        if (skinItem?.SkinConfig is not { } config)
            return;
        full.Fill = $"quality-{Math.Clamp(config.skinQuality, 1, 4)}";
        icon.LoadUrl(config.fragmentImageUrl2);
    }

    /// <summary>False when something lies there already.</summary>
    public bool PutOn(SkinItem skin)
    {
        if (skinItem != null)
            return false;
        skinItem = skin.Clone();
        skinItem.currentFragmentCount = 1;
        SetState();
        return true;
    }

    public void Clear()
    {
        (skinItem, isComposing) = (null, false);
        SetState();
    }

    public void SetComposing(bool isOn)
    {
        isComposing = isOn;
        btnRemove.SetActive(!isOn);
    }

    /// <summary>The part flies into the fire.</summary>
    public void Melt(Node mouth)
    {
        full.Node.MoveWorldTo(mouth.Position, MeltTime).With(Eases.InQuad);
        full.Node.ScaleTo(0, MeltTime).With(Eases.InQuad);
    }

    void OnClickSite()
    {
        if (skinItem == null)
        {
            clickSiteAction?.Invoke();
            return;
        }
        if (isComposing)
            return;
        Clear();
        takeOffAction?.Invoke();
    }
}
