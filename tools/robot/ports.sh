# shellcheck shell=bash

# wait_for_port LOG PID: prints the port of a client that was started with "-listen -port 0", once it listens.
# Shows the log and fails if the client ends before that.
wait_for_port() {
  until grep -s -m 1 -oP 'The battle server listens on port \K\d+' "$1"; do
    kill -0 "$2" 2>/dev/null || { cat "$1" >&2; return 1; }
    sleep 0.05
  done
}
