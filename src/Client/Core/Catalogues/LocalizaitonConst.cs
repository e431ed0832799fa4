namespace Vorna;

/// <summary>Texts of the skin chests.</summary>
public static class LocalizaitonConst
{
    public const string ChestOpenNow = "IDS_UI_OpenNow";
    public const string ChestOpen = "IDS_UI_open";
    public const string ChestOpenChest = "IDS_Toast_OpenChest";
    public const string ChestGetHeadFrame = "IDS_Toast_GetHeadFrame";
    public const string GetChest = "IDS_Toast_GetChest";
    public const string HasUnlockedChest = "IDS_Toast_HasUnlockedChest";
    public const string ExtraSlot = "IDS_UI_ExtraSlot";
    public const string LeftTimeHrs = "{0} Hrs";
    public const string LeftTimeHr = "{0} Hr";
    public const string LeftTimeMin = "{0} Min";
    public const string LeftTimeMins = "{0} Mins";
}
