namespace Vorna;

/// <summary>Tells the server's log of a line on which voices are lost again and again.</summary>
sealed class LossReport
{
    const int Bad = 50, MostCollected = 10;

    readonly List<int> losses = [];

    public void Add(int percent)
    {
        if (percent <= Bad || Intel.NetworkReachability == NetworkReachability.None)
            return;
        losses.Add(percent);
        if (losses.Count <= MostCollected)
            return;
        CLogPost.Inst.PostLog(HttpLogLevel.Error, $"Vaz Downstream packet loss：{string.Concat(losses.Select(loss => $"{loss},"))}", LogTag.VazDownError);
        losses.Clear();
    }
}
