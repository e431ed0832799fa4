using System.Numerics;
using TravelFunGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>The stars of stops and cars. New ones fly here.</summary>
public sealed class TravelStars : TravelPart
{
    const float StarTime = 1.37f, StarRests = 1.03f, StarFlies = 0.33f;

    [Bind("text")] readonly Text txtTravelCoin = null!;
    [Bind("star")] readonly Node rtStar = null!;
    [Bind("star")] readonly Animator aniStar = null!;

    /// <summary>Where they fly.</summary>
    public Vector2 Place => rtStar.LocalToWorld(rtStar.Rect.Centre);

    public void OnRefreshStar() => txtTravelCoin.Content = Number(Data.GetProp(SlotMachineItemType.Star));

    public void ShowStarEffect(Vector2 start, Action? done)
    {
        MusicManager.Inst.PlaySoundClip(SoundDefine.TRAVEL_STAR_POP);
        Screen.Effects.Play("Star", StarTime, Screen.Effects.Node.WorldToLocal(start), () =>
        {
            OnRefreshStar();
            aniStar.SetTrigger("Shake");
            done?.Invoke();
        }, star =>
        {
            star.KillTweens();
            star.MoveWorldTo(Place, StarFlies).After(StarRests);
        });
    }
}
