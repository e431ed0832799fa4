namespace Vorna.Tests;

public class StateMachineTests
{
    enum Step
    {
        None,
        A1,
        A2,
        B,
        Missing,
    }

    readonly List<string> heard = [];
    readonly StateMachineController<Step> machine = new();

    public StateMachineTests()
    {
        machine.AddState(new State(Step.None, 1, heard));
        machine.AddState(new State(Step.A1, 1, heard));
        machine.AddState(new State(Step.A2, 1, heard));
        machine.AddState(new State(Step.B, 2, heard));
        machine.AddGroup(new Group(1, heard));
        machine.AddGroup(new Group(2, heard));
        machine.Init();
    }

    [Fact]
    public void Groups_are_left_between_the_old_state_and_the_new_one()
    {
        Assert.Equal(["group 1 in", "None in"], heard);
        heard.Clear();
        machine.SwitchTo(Step.A1);
        machine.SwitchTo(Step.A1);
        machine.SwitchTo(Step.Missing);
        Assert.Equal(["None out to A1", "A1 in"], heard);
        heard.Clear();
        machine.SwitchTo(Step.B);
        Assert.Equal(["A1 out to B", "group 1 out", "group 2 in", "B in"], heard);
    }

    [Fact]
    public void A_finished_state_is_left_at_the_next_update()
    {
        machine.SwitchTo(Step.A1);
        ((State)machine.GetCurrentState()!).FinishTo(Step.B);
        Assert.Equal(Step.A1, machine.GetCurrentState()!.SelfState);
        machine.OnUpdate(0.1f);
        Assert.Equal(Step.B, machine.GetCurrentState()!.SelfState);
        Assert.Equal("Preview State:A1, Next State:None", machine.GetCurrentState()!.ToString());
        machine.Clear();
        Assert.Null(machine.GetCurrentState());
    }

    sealed class State(Step self, int group, List<string> heard) : BaseStateMachine<Step>
    {
        public override Step SelfState => self;

        public override int SelfGroup => group;

        public void FinishTo(Step next) => (CurrentNextState, IsFinished) = (next, true);

        protected override void OnEnter(BaseStateMachine<Step>? preState) => heard.Add($"{self} in");

        protected override void OnExit(BaseStateMachine<Step>? nextState) => heard.Add($"{self} out to {nextState?.SelfState}");
    }

    sealed class Group : BaseStateMachineGroup
    {
        readonly List<string> heard;

        public Group(int self, List<string> heard)
        {
            SelfGroup = self;
            this.heard = heard;
        }

        protected override void OnEnter() => heard.Add($"group {SelfGroup} in");

        protected override void OnExit() => heard.Add($"group {SelfGroup} out");
    }
}
