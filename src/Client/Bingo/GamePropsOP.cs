namespace Vorna;

/// <summary>What the window of the bingo helpers can be told.</summary>
public static class GamePropsOP
{
    public static readonly UIMessage REFRESH_MY_PROP = new();
    public static readonly UIMessage JUDGE_CANBY = new();
    public static readonly UIMessage SHOW_LOADING = new();
    public static readonly UIMessage HIDE_LOADING = new();
    public static readonly UIMessage JUMP_BUYPROPPANEL = new();
}
