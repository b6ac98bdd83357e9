using BenchmarkDotNet.Running;

// dotnet run -c Release --project benchmarks -- --filter '*Raycast*'
BenchmarkSwitcher.FromAssembly(typeof(Program).Assembly).Run(args);
