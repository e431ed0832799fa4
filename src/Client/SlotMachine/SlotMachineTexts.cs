using Xclient;

namespace SlotMachine;

public static class SlotMachineTexts
{
    const int LongestName = 12;

    extension(SlotGameRewardMessage message)
    {
        /// <summary>The line of the feed that tells of a win.</summary>
        public string GenMessageStr()
        {
            var name = Vorna.KestroHelper.OptimizeName(message.nickName, LongestName);
            return message.Mt switch
            {
                SlotGameMessageType.SlotRewardMsg => Fill("ids_ui_slot_machine_reward_announce", name, Sum(message)),
                SlotGameMessageType.PoolRewardMsg => Fill("ids_ui_slot_machine_pool_announce", name, Sum(message)),
                SlotGameMessageType.RankRewardMsg => Fill("ids_ui_slot_machine_rank_announce", name, message.Rank, Sum(message)),
                _ => "",
            };
        }
    }

    static string Sum(SlotGameRewardMessage message) => message.Reward.ToString("N0", System.Globalization.CultureInfo.InvariantCulture);

    static string Fill(string id, params object[] values) =>
        Vorna.TextFormat.Fill(Vorna.LocalizationManager.GetLocalizationData(id), values);
}
