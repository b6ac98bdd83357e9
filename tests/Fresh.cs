using System.Diagnostics;
using System.Reflection;
using System.Text.Json;
using NUnit.Framework.Api;
using NUnit.Framework.Interfaces;
using NUnit.Framework.Internal;
using NUnit.Framework.Internal.Commands;

/// <summary>
/// Runs the test in a process of its own, since engine and client keep their state in statics. Whatever it leaves in memory
/// goes with the process, and one that crashes fails alone. They all run side by side. Under a debugger it runs here: debug one test at
/// a time.
/// </summary>
[AttributeUsage(AttributeTargets.Method | AttributeTargets.Class)]
public sealed class FreshAttribute : NUnitAttribute, IWrapSetUpTearDown, IApplyToTest, IApplyToContext
{
    public void ApplyToTest(Test test)
    {
        if (!test.IsSuite)
            return;
        test.Properties.Set(PropertyNames.ParallelScope, ParallelScope.All);
        // Nobody uses the class's own object in this process, and making several at a time would mix up their statics.
        if (test is TestFixture && !IsHere)
            test.Fixture = new object();
    }

    public void ApplyToContext(TestExecutionContext context) => context.ParallelScope = ParallelScope.All;

    public TestCommand Wrap(TestCommand command) => IsHere ? command : new FreshCommand(command);

    private static bool IsHere => FreshProcess.IsThis || Debugger.IsAttached;

    /// <summary>Calls a static method of the tests in a further process: the program's next start, with what the first one left on the disk.</summary>
    public static string Again(Func<string, string> start, string argument) =>
        FreshProcess.Ask<string>(start.Method.Module.Assembly, FreshProcess.Call, $"{start.Method.MetadataToken}", argument);

    private sealed class FreshCommand(TestCommand inner) : DelegatingTestCommand(inner)
    {
        public override TestResult Execute(TestExecutionContext context)
        {
            var fixture = Test.TypeInfo!;
            var outcome = FreshProcess.Ask<Outcome>(fixture.Assembly, FreshProcess.Test, fixture.FullName, Test.FullName, TestContext.CurrentContext.WorkDirectory);
            context.OutWriter.Write(outcome.Output);
            context.CurrentResult.SetResult(new ResultState(outcome.Status, outcome.Label, outcome.Site), outcome.Message ?? "", outcome.Stack);
            return context.CurrentResult;
        }
    }
}

/// <summary>
/// All that tests leave on the disk lies in one folder, which goes with the last of them: nothing stays among the temporary files, and nothing
/// comes into the folder of the engineer's own game.
/// </summary>
[SetUpFixture]
public sealed class TestFolder
{
    private DirectoryInfo _folder = null!;

    [OneTimeSetUp]
    public void Begin()
    {
        // Short, since the runtime puts sockets there, whose paths must be.
        _folder = Directory.CreateTempSubdirectory("t-");
        foreach (var name in new[] { "TMPDIR", "TMP", "TEMP" })
            Environment.SetEnvironmentVariable(name, _folder.FullName);
        KeepGameThere();
    }

    /// <summary>For each process anew.</summary>
    public static void KeepGameThere()
    {
#if DRAWS
        Engine.Folders.Persistent = Path.Combine(Path.GetTempPath(), $"user-{Environment.ProcessId}", "files");
#endif
    }

    [OneTimeTearDown]
    public void End()
    {
        try
        {
            _folder.Delete(recursive: true);
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            TestContext.Progress.WriteLine($"{_folder} stays: {problem.Message}");
        }
    }
}

internal sealed record Outcome(TestStatus Status, string Label, FailureSite Site, string? Message, string? Stack, string Output);

/// <summary>The tests as a program, which <see cref="FreshAttribute"/> starts. Its last line is the answer.</summary>
internal static class FreshProcess
{
    public const string Test = "test";
    public const string Call = "call";

    public static bool IsThis { get; private set; }

    public static T Ask<T>(Assembly tests, params string[] arguments)
    {
        var start = new ProcessStartInfo("dotnet", [tests.Location, .. arguments]) { RedirectStandardOutput = true };
        // Silence and a microphone on every machine, also on one that has neither.
        start.Environment.TryAdd("SDL_AUDIO_DRIVER", "dummy");
        using var process = Process.Start(start)!;
        var output = process.StandardOutput.ReadToEnd().TrimEnd();
        process.WaitForExit();
        var answer = output[(output.LastIndexOf('\n') + 1)..];
        return answer.StartsWith(Mark, StringComparison.Ordinal)
            ? JsonSerializer.Deserialize<T>(answer[Mark.Length..])!
            : throw new InvalidOperationException($"The test's process has ended with {process.ExitCode}. {output}");
    }

    private const string Mark = "answer: ";

    private static void Main(string[] arguments)
    {
        IsThis = true;
        TestFolder.KeepGameThere();
        var output = Console.Out;
        object? answer = arguments[0] == Test
            ? RunTest(arguments[1], arguments[2], arguments[3])
            : typeof(FreshProcess).Module.ResolveMethod(int.Parse(arguments[1]))!.Invoke(null, BindingFlags.DoNotWrapExceptions, null, [arguments[2]], null);
        output.WriteLine($"\n{Mark}{JsonSerializer.Serialize(answer)}");
        // Threads that the test has left must not keep us.
        Environment.Exit(0);
    }

    private static Outcome RunTest(string fixture, string test, string workFolder)
    {
        var runner = new NUnitTestAssemblyRunner(new DefaultTestAssemblyBuilder());
        runner.Load(typeof(FreshProcess).Assembly, new Dictionary<string, object>
        {
            [NUnit.FrameworkPackageSettings.LOAD] = new List<string> { fixture },
            [NUnit.FrameworkPackageSettings.WorkDirectory] = workFolder,
            // This process has one test, which runs in the thread that owns the engine.
            [NUnit.FrameworkPackageSettings.NumberOfTestWorkers] = 0,
        });
        var filter = new TNode("filter");
        filter.AddElement("test", test);
        var result = runner.Run(TestListener.NULL, TestFilter.FromXml(filter));
        while (result.HasChildren)
            result = result.Children.Single();
        // Otherwise a test that is not found would pass for one that has nothing to say.
        if (result.Test.IsSuite)
            throw new InvalidOperationException($"There is no test {test}.");
        return new Outcome(result.ResultState.Status, result.ResultState.Label, result.ResultState.Site, result.Message, result.StackTrace, result.Output);
    }
}
