namespace Vorna;

/// <summary>What the window of the bingo helpers can be told.</summary>
public enum GamePropsOP
{
    REFRESH_MY_PROP = 1,
    JUDGE_CANBY = 2,
    SHOW_LOADING = 3,
    HIDE_LOADING = 4,
    JUMP_BUYPROPPANEL = 5,
}
