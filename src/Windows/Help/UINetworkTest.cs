/*
 * Shows the network test and leads the player through it. SetTestStatus is the one place that
 * changes the state, and it sets the visible nodes from the state and the finding. Testing starts
 * the routine Diagnose, which reports its progress through SetSliderValue; a value of 1 leads to
 * EndTest, from where the result can be opened and copied. A lost network stops the routine and
 * leads to Error. Display must come first, as it chooses the hall to be tested.
 */
using System.Globalization;
using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>Finds out how well this device reaches the game. What it found can be copied, and is told to those who run the game.</summary>
public sealed partial class UINetworkTest : PopupUIBase, IOpensWith<bool>
{
    /// <summary>
    /// The usual way is NoneTest, Testing, EndTest, ShowResult. Error comes only from LostNetwork,
    /// and from EndTest, Error and ShowResult a new test can be started.
    /// </summary>
    public enum TestStatus
    {
        NoneTest = 0,
        Testing = 1,
        EndTest = 2,
        ShowResult = 3,
        Error = 4,
    }

    [Bind] readonly Node test = null!;
    [Bind("m_sliderParent")] readonly Node m_sliderParent = null!;
    [Bind("m_sliderParent/bar")] readonly Image bar = null!;
    [Bind("m_sliderParent/text")] readonly Text percent = null!;
    [Bind] readonly Text m_TestTips = null!;
    [Bind] readonly Node m_BottomTestTips = null!;
    [Bind] readonly Node m_bgIcon = null!;
    [Bind] readonly Node m_EndTestImage = null!;
    [Bind] readonly Node m_EndTestErrorImage = null!;
    [Bind] readonly Node m_TestResultsSceneNode = null!;
    [Bind] readonly Text m_resultText = null!;
    [Bind] readonly Text resultTitle = null!;
    [Bind] readonly Text advice = null!;
    [Bind] readonly Node isWell = null!;
    [Bind] readonly Node isBad = null!;
    [Bind] readonly Node buttons = null!;
    [Bind] readonly Button m_startTestButton = null!;
    [Bind] readonly Button m_testAgainButton = null!;
    [Bind] readonly Button m_showReslutsButton = null!;
    [Bind] readonly Button m_copyReslutsButton = null!;

    TestStatus m_testStatus;
    /// <summary>
    /// The value of the bar, not a time: WaitFor adds to it frame by frame.
    /// </summary>
    float time;

    /// <summary>Something did not answer.</summary>
    bool hasFault;

    protected override void InitComponent()
    {
        Bind(m_startTestButton, () => SetTestStatus(TestStatus.Testing));
        Bind(m_testAgainButton, () => SetTestStatus(TestStatus.Testing));
        Bind(m_showReslutsButton, () => SetTestStatus(TestStatus.ShowResult));
        Bind(m_copyReslutsButton, OnCopyReslutButtonClick);
    }

    protected override void RegisterEvents()
    {
        var events = EventManager.Inst;
        Hear(events.PingMessageReceived, OnPingMessageReceived);
        Hear(events.TraceRouteMessageReceived, OnTraceRouteMessageReceived);
        Hear(events.lostNet, LostNetwork);
        Hear(events.MeshNetworkDownloadSpeed, OnMeshNetworkDownloadSpeed);
        Hear(events.MeshNetworkUploadSpeed, OnMeshNetworkUploadSpeed);
    }

    /// <summary>
    /// The routine must not go on once its events are no longer heard, since its flags would stay
    /// unset.
    /// </summary>
    protected override void RemoveEvents() => StopDiagnosis();

    /// <param name="arg">Whether the player has not come in yet. Afterwards the hall that he is in is looked at.</param>
    public void Display(bool arg)
    {
        // The first server node's host is taken only if arg is false and that host isn't empty; in
        // all other cases it is the configured HallSocket.
        hallIp = arg || GatewayDefine.gatewayModel?.serverNode is not [{ host: { Length: > 0 } host }, ..] ? DeploymentSettings.Current.HallSocket : host;
        SetTestStatus(TestStatus.NoneTest);
    }

    /// <summary>A test ends when something lies over it.</summary>
    protected override void RedisplayOnce()
    {
        // Only a running test falls back to the start; a finished one keeps its result.
        if (m_testStatus == TestStatus.Testing)
            SetTestStatus(TestStatus.NoneTest);
    }

    /// <summary>
    /// Sets each node anew for any status, so it doesn't matter which state came before. It reads
    /// finding, which must therefore be settled before EndTest is set.
    /// </summary>
    void SetTestStatus(TestStatus status)
    {
        m_testStatus = status;
        // The bar stays visible after the end, and the test can be started again.
        var isOver = status is TestStatus.EndTest or TestStatus.Error;
        test.SetActive(status != TestStatus.ShowResult);
        // It is higher than the box, and fades in while that grows.
        if (status == TestStatus.ShowResult)
            WindowMotion.Show(m_TestResultsSceneNode, true);
        else
            m_TestResultsSceneNode.SetActive(false);
        m_sliderParent.SetActive(status == TestStatus.Testing || isOver);
        m_BottomTestTips.SetActive(status == TestStatus.Testing);
        m_EndTestImage.SetActive(status == TestStatus.EndTest && finding.IsWell);
        // A test that ran to its end still shows the error sign when its finding isn't well.
        m_EndTestErrorImage.SetActive(status == TestStatus.Error || status == TestStatus.EndTest && !finding.IsWell);
        buttons.SetActive(status != TestStatus.Testing);
        m_startTestButton.Node.SetActive(status == TestStatus.NoneTest);
        m_testAgainButton.Node.SetActive(isOver || status == TestStatus.ShowResult);
        m_showReslutsButton.Node.SetActive(status == TestStatus.EndTest);
        m_copyReslutsButton.Node.SetActive(status == TestStatus.ShowResult);
        m_bgIcon.Scale = Vector2.One;
        resultTitle.Key = finding.Key;
        advice.Content = finding.Advice;
        isWell.SetActive(finding.IsWell);
        isBad.SetActive(!finding.IsWell);
        // The other tips come from SetSliderValue and LostNetwork.
        if (status == TestStatus.NoneTest)
            m_TestTips.Key = "networktest_ready";
        if (status == TestStatus.Testing)
            StartDiagnosis();
    }

    /// <summary>The sign breathes while the test runs.</summary>
    protected override void OnUpdate()
    {
        // The scale swings between 0.95 and 1.05, one breath in about 1.6 seconds.
        if (m_testStatus == TestStatus.Testing)
            m_bgIcon.Scale = new Vector2(1 + 0.05f * MathF.Sin((float)Clock.RealTime * 4));
    }

    /// <summary>
    /// Does more than draw: it keeps the value for WaitFor, chooses the tip, and at 1 ends the
    /// test. Below 1 the tip is the one for a running test; at 1 it tells the finding.
    /// </summary>
    void SetSliderValue(float value)
    {
        time = value;
        bar.FillAmount = Math.Min(value, 1);
        percent.Content = string.Create(CultureInfo.InvariantCulture, $"{Math.Min(value, 1) * 100:0} %");
        m_TestTips.Key = value < 1 ? "networktest_10" : finding.IsWell ? "networktest_05" : finding.Key;
        if (value >= 1)
            SetTestStatus(TestStatus.EndTest);
    }

    void LostNetwork()
    {
        // Outside a test a lost network changes nothing here, so a finished result stays.
        if (m_testStatus != TestStatus.Testing)
            return;
        // Stopped before the state changes, or the routine would go on moving the bar and could
        // still set EndTest over Error.
        StopDiagnosis();
        SetTestStatus(TestStatus.Error);
        m_TestTips.Key = "networktest_09";
    }

    void OnCopyReslutButtonClick()
    {
        // The text of the screen, without the sensitive lines that only the report has.
        Clipboard.Text = shown;
        UIManager.Inst.MakeSpecifyToast("copied");
    }
}
