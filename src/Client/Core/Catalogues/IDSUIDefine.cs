namespace Vorna;

/// <summary>Ids of the texts that many windows share; those that end in F take arguments.</summary>
public static class IDSUIDefine
{
    public const string RULE = "ids_ui_rule";
    public const string EXPIRED = "ids_ui_expired";
    public const string COMFIRM = "ids_ui_comfirm";
    public const string RESOURCE_LOADING = "ids_ui_res_loading";
    public const string EVENT_FINISH = "ids_ui_event_finish";
    public const string PURCHASED = "ids_ui_purchased";
    public const string PURCHASE_LIMIT_F = "ids_ui_purchase_limit_f";
    public const string REFRESH_TIME_F = "ids_ui_refresh_time_f";
    public const string TIME_BACKWARD_F = "ids_ui_time_backward_f";
    public const string UP_TO_F = "ids_ui_up_to_f";
    public const string YOU_GOT = "ids_ui_you_got";
    public const string GUIDE_TO_CHATROOM = "ids_ui_guide_to_chatroom";
    public const string TO_CHATROOM = "ids_ui_to_chatroom";
    public const string GUIDE_TO_SKIN = "ids_ui_guide_to_skin";
    public const string TO_SKIN = "ids_ui_to_skin";
    public const string TO_HEADFRAME = "ids_ui_to_headframe";
    public const string GUIDE_TO_HEADFRAME = "ids_ui_guide_to_headframe";
    public const string LEFT_DRAW_TIMES_S = "ids_ui_left_draw_times_s";
    public const string LEFT_DRAW_TIMES_D = "ids_ui_left_draw_times_d";
    public const string LEFT_CHANCE = "ids_ui_chance_left";
    public const string LEFT_CHANCES = "ids_ui_chances_left";
    public const string LEFT_CHANCE_F = "ids_ui_chance_left_f";
    public const string LEFT_CHANCES_F = "ids_ui_chances_left_f";
    public const string FREE_U = "ids_ui_free_u";
    public const string VALUE_F_NEWLINE = "ids_ui_value_f_newline";
    public const string END_IN_F = "ids_ui_end_in_f";
    public const string PERMANENT = "ids_ui_permanent";
    public const string WEEKLYCARD_INFO = "ids_ui_weeklycard_info";
    public const string WEEKLYCARD_NEXT_COLLECT_TIME_F = "ids_ui_weeklycard_next_collect_time_f";
    public const string COLLECT_F = "ids_ui_collect_f";
    public const string COLLECTED_F = "ids_ui_collected_f";
    public const string ALL_COLLECTED = "ids_ui_weeklycard_expired";
    public const string UNDOCARD_INFO = "ids_ui_undocard_info";
    public const string UNDOCARD_INFO_STORE = "ids_ui_undocard_info_store";
    public const string UNDOCARD_DEBT_F = "ids_ui_undocard_debt_f";
    public const string UNDOCARD_END_IN_F = "ids_ui_undocard_end_in_f";
    public const string DAY_FLAG_F = "ids_ui_day_flag_f";
}
