using GameHall;
using Vorna;
using Vorna.Engine;

namespace Game.Hall.PlayerInfo;

static class StarSigns
{
    /// <summary>Who has not chosen keeps his a secret.</summary>
    public static Constellation? Find(ConstellationType type) =>
        ConstellationLoader.Inst.GetItem((type == ConstellationType.ConstellationNone ? ConstellationType.Secret : type).ToString().ToLowerInvariant());

    public static Sprite? PictureOf(ConstellationType type) => Find(type) is { } sign ? Pictures.Load($"Textures/Constellation/icon_{sign.Icon}") : null;
}
