namespace Vorna;

public enum AdState
{
    StartLoading = 0,
    PlaySuccess = 1,
    PlayFail = 2,
}
