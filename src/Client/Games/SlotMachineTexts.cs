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
                SlotGameMessageType.SlotRewardMsg => Fill("ids_ui_slot_machine_reward_announce", name, message.Reward),
                SlotGameMessageType.PoolRewardMsg => Fill("ids_ui_slot_machine_pool_announce", name, message.Reward),
                SlotGameMessageType.RankRewardMsg => Fill("ids_ui_slot_machine_rank_announce", name, message.Rank, message.Reward),
                _ => "",
            };
        }
    }

    static string Fill(string id, params object[] values) =>
        Vorna.TextFormat.Fill(Vorna.LocalizationManager.GetLocalizationData(id), values);
}
