namespace Vorna;

public static class IconSwitcher
{
    public static string GetAppIcon() => "";
}
