namespace Vorna;

/// <summary>Names that statistics use in common.</summary>
public static class TrackConsts
{
    public const string BTN_STATUS = "btn_status";
    public const string USER_ID = "user_id";
    public const string SOURCE_TAB = "source_tab";
    public const string USER_TYPE = "user_type";
    public const string ENTER_WAY = "enter_way";
    public const string REF = "refer_page_name";
    public const string BTN_CON = "btn_content";
    public const string RES_ID = "res_id";
    public const string RES_NAME = "res_name";
    public const string RES_URL = "res_jump_url";
    public const string RES_CLICK = "res_click";
    public const string RES_POSITION = "res_position";
    public const string TASK_ID = "task_id";
    public const string TASK_TYPE = "task_type";
    public const string ENTER_ID = "entrance_id";
    public const string VISIT_CON = "visit_content";
    public const string EVENT_ID = "event_id";
    public const string CUR_PAGE = "cur_page_name";
    public const string EVENT_NAME = "event_name";
    public const string INTO_GAME = "intogame";
    public const string BTN_CLICK = "button_click";
    public const string TASK_CLICK = "task_list_click";
    public const string NoviceGuide = "noviceGuide";
    public const string POPUP_EXPO = "popup_expo";
    public const string POPUP_NAME = "popup_name";
    public const string BTN_NAME = "btn_name";
    public const string BTN_ID = "btn_id";
    public const string BTN_CONTENT = BTN_CON;
    public const string PAGE_NAME = "page_name";
    public const string PAGE_VISIT = "page_visit";
    public const string AD_EARNED = "ad_earned";
}

public static class TrackEvnetID
{
    public const string E1000001 = "1000001";

    /// <summary>A page was visited.</summary>
    public const string E1000002 = "1000002";

    public const string E1000003 = "1000003";
    public const string E1000015 = "1000015";
    public const string E1000020 = "1000020";
    public const string E1000021 = "1000021";

    /// <summary>A button was pressed.</summary>
    public const string E1000024 = "1000024";

    public const string E1000026 = "1000026";
    public const string E1000027 = "1000027";
    public const string E1000033 = "1000033";
    public const string E1000034 = "1000034";
    public const string E2000001 = "2000001";
    public const string Exposure = "90001";
    public const string MatchEnter = "90002";
    public const string MClick = "90003";
    public const string MDevice = "90004";
}

public static class TrackPName
{
    public const string EVENT = "events";
    public const string BATTLE = "battle";
    public const string ROOM = "room";
}
