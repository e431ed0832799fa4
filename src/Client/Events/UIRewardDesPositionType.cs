namespace Vorna;

/// <summary>How the place of a reward's bubble is given.</summary>
public enum UIRewardDesPositionType
{
    AnchoredPosition3D = 0,
    WorldPosition = 1,
}
