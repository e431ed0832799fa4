using ChessGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>Shows one of a family of tips, or another one every few seconds.</summary>
public sealed class RandomTips : Component
{
    /// <summary>No family has a tip beyond it.</summary>
    const int LastTip = 11;

    [Bind] readonly string m_keyPre = "";
    [Bind] readonly int m_ranDomCount;
    [Bind] readonly bool m_isAuto;
    [Bind] readonly int m_repeatedTime = 3;

    protected override void OnEnabled()
    {
        SetTip();
        if (m_isAuto)
            Every(m_repeatedTime, m_repeatedTime, SetTip);
    }

    public void SetTip()
    {
        if (m_keyPre.Length > 0)
            GetComponent<Text>()?.Content = Say(m_keyPre + Random.Shared.Next(Highest + 1));
    }

    /// <summary>The last tip of a family is about quick games, and only told in them.</summary>
    int Highest => LDGameManager.Inst.RoomInfo.roomType == RoomType.Quick && m_ranDomCount < LastTip ? m_ranDomCount + 1 : m_ranDomCount;
}
