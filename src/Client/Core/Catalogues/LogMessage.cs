namespace Vorna;

public static class LogMessage
{
    public const string CONFIG_MISSING = "{0}找不到配置：{1}";
    public const string ASSET_LOADED_FAILED = "资源加载失败：{0}";
    public const string NET_SUCCESS = "接收网络正常 ：{0} -- 数据：<color=#00660A>\n{1}</color>";
    public const string NET_ERROR = "接收网络异常 ：{0} -- 错误：<color=#ff6262>\n{1}</color>";
}
