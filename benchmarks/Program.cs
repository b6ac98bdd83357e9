using BenchmarkDotNet.Running;

// dotnet run -c Release --project benchmarks -- --filter '*Raycast*'
// dotnet run -c Release --project benchmarks -- battle [picture.png]
if (args is ["battle", ..])
    BattleBenchmark.Draw(args.ElementAtOrDefault(1));
else
    BenchmarkSwitcher.FromAssembly(typeof(Program).Assembly).Run(args);
