using Vorna.Engine;

namespace Vorna;

/// <summary>Shows one of several nodes, or all up to it, by a number: a sex, a state, a level.</summary>
public sealed class ActiveSceneNodeByIndex : Component
{
    [Bind] readonly Node[] sceneNodes = [];

    /// <summary>Those before it stay, like the stars of a level.</summary>
    [Bind] readonly bool containLess;

    /// <summary>Takes the place of numbers that have no node. Without it there is nothing to see then.</summary>
    [Bind] readonly Node? otherwise = null;

    public void Show(int index)
    {
        var isKnown = index >= 0 && index < sceneNodes.Length;
        for (var i = 0; i < sceneNodes.Length; i++)
            sceneNodes[i].SetActive(isKnown && (i == index || containLess && i < index));
        otherwise?.SetActive(!isKnown);
        Node.SetActive(isKnown || otherwise != null);
    }
}
