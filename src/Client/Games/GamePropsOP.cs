namespace Vorna;

public enum GamePropsOP
{
    REFRESH_MY_PROP = 1,
}
